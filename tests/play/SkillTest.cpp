#include "FirstOf.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/input/ButtonClickGuard.h"
#include "app/input/Control.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "heroes/Damage.h"
#include "heroes/HeroBase.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemInstance.h"
#include "hud/board/UIHeroRadialTarget.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"

using namespace N_game;
using Type = BuffDefinition::E_Type;

namespace {

// A hero in the air right above a monster, with these skills.
class Skills : public testing::Test {
 protected:
  explicit Skills(const char* node = "Meadow", const char* kind = "")
      : player(Player::OnBoard{node}) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    for (PegState* peg : ObjectMan::getPegs()) {
      const bool isMeant = peg->isMonster() && (!*kind || peg->definitionId() == kind);
      if (!monster && isMeant) monster = peg;
    }
    monster->setHealth(monster->maxHealth());
  }
  HeroState& hero() { return *ObjectMan::getHeroState(); }
  BoardActor* heroActor() { return ObjectMan::getHeroActor(); }
  void learn(const char* name, int level = 0, int slot = 0) {
    const Ability* skill = GameParams::getAbilityDefinition(name);
    ASSERT_TRUE(skill) << name;
    hero().setAbility(slot, std::make_shared<HeroAbilityInstance>(
                                skill, AbilityInstance::BonusProperties(), level, slot));
    heroActor()->modifyMana({.amount = 99, .target = heroActor()});
  }
  void learnTwice(const char* name) {
    learn(name);
    learn(name, 0, 1);
  }
  Game& game() { return *player.bed->engine->findAll<Game>().front(); }
  void fly() {
    game().fireBall(monster->object().worldPosition() + engine::Vec3(0, 11, 0), {0, 20, 0});
    player.bed->frames(2);
  }
  void use() { player.tap(engine::Key::Q); }

  float lossOfATouch() {
    const float before = monster->health();
    heroActor()->performHit(*monster->boardActor());
    player.bed->frames(2);
    return before - monster->health();
  }

  int countOnBoard(const char* name) {
    const auto actors = player.bed->engine->findAll<BoardActor>();
    return static_cast<int>(std::count_if(
        actors.begin(), actors.end(), [&](auto* actor) { return actor->object().name() == name; }));
  }

  engine::Vec3 velocity() { return ObjectMan::getHeroBase()->physics()->getLinearVelocity(); }

  Player player;
  PegState* monster = nullptr;
};

// A monster of this kind, among all others, and the hero far above.
struct Casts : Skills {
  explicit Casts(const char* kind = "Weathercock") : Skills("PracticeMonsters", kind) {
    game().fireBall({-55, 95, 0}, {0, 60, 0});
  }

  // In the air at that distance for most of a second.
  void stayNear(const engine::Vec3& distance) {
    game().removeBall();
    game().fireBall(monster->object().worldPosition() + distance, {0, 45, 0});
    player.bed->frames(46);
  }

  bool isCasting() { return monster->abilityCaster()->hasActiveAbility(); }
};

struct JackInTheBox : Casts {
  JackInTheBox() : Casts("JackInTheBox") {}
};
struct ShyPortrait : Casts {
  ShyPortrait() : Casts("ShyPortrait") {}
};
struct Inkwell : Casts {
  Inkwell() : Casts("Inkwell") {}
};
struct Scissors : Casts {
  Scissors() : Casts("Scissors") {}
};

}  // namespace

TEST_F(Skills, OfTheBallistaAndOfTheFlight) {
  learn("WarCry");
  const float mana = hero().mana(), attack = hero().getStatValue(Stat::E_Type::AttackPower);
  use();
  EXPECT_EQ(hero().mana(), mana - 8);
  EXPECT_EQ(hero().getStatValue(Stat::E_Type::AttackPower), attack + 5);
  player.bed->frames(10);
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (!peg->isMonster()) continue;
    EXPECT_TRUE(BuffMan::hasBuffApplied(peg->boardActor(), Type::Weak)) << peg->definitionId();
  }

  learn("ShieldWall");
  use();
  const auto isSafe = [&] { return hero().getStatValue(Stat::E_Type::Invulnerability) > 0; };
  EXPECT_FALSE(isSafe()) << "not before the flight";
  fly();
  use();
  EXPECT_TRUE(isSafe());
  game().removeBall();
  player.bed->frames(240);
  EXPECT_FALSE(isSafe());
}

TEST_F(Skills, BringManaWhereTheySaySo) {
  const float mana = hero().mana();
  const auto* more = GameParams::getBonusProperty("Extra_Rehearsed");
  const Ability* skill = GameParams::getAbilityDefinition("Grudge");
  hero().setAbility(0, std::make_shared<HeroAbilityInstance>(
                           skill, AbilityInstance::BonusProperties{more}, 0, 0));
  EXPECT_EQ(hero().mana(), mana + 8);
  learn("Grudge");
  EXPECT_EQ(hero().mana(), mana) << "it went with the skill";
}

TEST_F(Skills, AndFindsDoMoreWithWhatPuzzlesEarn) {
  const auto extras = [](std::initializer_list<const char*> names) {
    ItemInstance::BonusProperties all;
    for (const char* name : names) all.push_back(GameParams::getBonusProperty(name));
    return all;
  };
  const auto wear = [&](const char* find, std::initializer_list<const char*> names) {
    hero().setItem(
        std::make_shared<ItemInstance>(GameParams::getItemDefinition(find), extras(names), 0), true,
        -1);
  };
  std::vector<PegState*> others;
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg->isMonster() && peg != monster) others.push_back(peg);
  }
  ASSERT_FALSE(others.empty());

  hero().setAbility(
      0, std::make_shared<HeroAbilityInstance>(GameParams::getAbilityDefinition("ShieldWall"),
                                               extras({"Extra_Hushed", "Extra_Sticky"}), 0, 0));
  fly();
  use();
  player.bed->frames(30);
  EXPECT_TRUE(BuffMan::hasBuffApplied(monster->boardActor(), Type::Webbed));
  for (PegState* other : others) {
    EXPECT_TRUE(BuffMan::hasBuffApplied(other->boardActor(), Type::Weak));
  }

  wear("BroomLance", {"Extra_Avalanche", "Extra_Refreshing"});
  wear("Mattress", {"Extra_Wrapped"});
  game().removeBall();
  const float mana = hero().mana(), health = others.front()->health();
  monster->boardActor()->modifyHealth({.amount = -999,
                                       .instigator = heroActor(),
                                       .source = heroActor(),
                                       .target = monster->boardActor()});
  player.bed->frames(30);
  EXPECT_EQ(hero().mana(), mana + 4);
  EXPECT_EQ(others.front()->health(), health - 6);
  EXPECT_TRUE(BuffMan::hasBuffApplied(heroActor(), Type::Shield));
}

TEST_F(Skills, LightForAsManyMothsAsTheySay) {
  for (const int level : {0, 3}) {
    learn("LampMoths", level);
    fly();
    use();
    player.bed->frames(10);
    const auto actors = player.bed->engine->findAll<BoardActor>();
    EXPECT_EQ(
        std::count_if(actors.begin(), actors.end(),
                      [](const BoardActor* actor) { return actor->tag() == E_ActorTag::Wisp; }),
        level + 2);
    EXPECT_NE(hero().getAbility(0)->getDescription().find(std::to_string(level + 2)),
              std::string::npos);
    game().removeBall();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
    player.bed->frames(10);
  }
}

TEST_F(Skills, ReachMonstersNearby) {
  learn("FrostRing");
  fly();
  use();
  player.bed->frames(10);
  EXPECT_TRUE(BuffMan::hasBuffApplied(monster->boardActor(), Type::Petrified));
}

TEST_F(Skills, LeaveOneMarkOnWhomTheyMetUntilTheHeroLands) {
  const auto marks = [&] {
    const auto shown = player.bed->engine->findAll<engine::AnimationPlayer>();
    return std::count_if(shown.begin(), shown.end(),
                         [](auto* one) { return one->object().name() == "ThornsMark"; });
  };
  learn("Briars");
  for (int i = 0; i < 2; ++i) {
    monster->setHealth(monster->maxHealth());
    fly();
    player.bed->hands.press(engine::Key::Q);
    player.bed->hands.press(engine::Key::S);
    player.bed->frames(50);
    player.bed->hands.release(engine::Key::Q);
    player.bed->hands.release(engine::Key::S);
    player.bed->frames(10);
    EXPECT_LT(monster->health(), monster->maxHealth());
    EXPECT_EQ(marks(), 1);
    game().removeBall();
    player.bed->frames(60);
  }
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  player.bed->frames(2);
  EXPECT_EQ(marks(), 0);
}

TEST_F(Skills, FallOnMonstersBelow) {
  learn("KnifeRain");
  fly();
  use();
  player.bed->frames(60);
  EXPECT_LE(monster->health(), monster->maxHealth() - 5) << "more than the hero's own bump";
}

TEST_F(Skills, AreAimedWhileTheirButtonIsHeld) {
  learn("Sparks");
  fly();
  const float mana = hero().mana();
  player.bed->hands.press(engine::Key::Q);
  player.bed->frames(10);
  EXPECT_LT(SimulationTime::getSimulationSpeed(), 0.5f);
  EXPECT_EQ(hero().mana(), mana) << "it is paid when it is let go";
  player.bed->hands.release(engine::Key::Q);
  player.bed->frames(3);
  EXPECT_EQ(hero().mana(), mana - 6);
  player.bed->frames(20);  // what everybody sees of it holds the play for a moment
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0.5f);
}

TEST_F(Skills, AreTakenBackUnderAMenu) {
  const auto* counts = GameParams::getItemDefinition("SheetMusic");
  hero().setItem(std::make_shared<ItemInstance>(counts, ItemInstance::BonusProperties(), 0), true,
                 -1);
  learn("SideStep");
  fly();
  const float mana = hero().mana();
  player.bed->hands.press(engine::Key::Q);
  player.bed->frames(10);
  player.tap(engine::Key::R);
  player.bed->frames(60);
  player.bed->hands.release(engine::Key::Q);
  player.tap(engine::Key::Escape);
  player.bed->frames(60);
  EXPECT_EQ(hero().mana(), mana) << "nobody has let go";

  player.bed->hands.press(engine::Key::Q);
  player.bed->frames(10);
  player.tap(engine::Key::Escape);
  player.bed->frames(60);
  player.tap(engine::Key::Escape);
  player.bed->frames(60);
  EXPECT_TRUE(hero().getAbility(0)->isActive()) << "whoever holds on aims again";
  EXPECT_EQ(heroActor()->findContextEntry("SHEETMUSIC")->getIntValue(), 1) << "which is one use";
}

TEST_F(Skills, PayBackWhenTheyFell) {
  learn("Snip");
  for (const float health : {monster->maxHealth(), 5.0f}) {
    monster->setHealth(health);
    const float mana = hero().mana();
    game().fireBall(monster->object().worldPosition() + engine::Vec3(0, 16, 0), {0, 20, 0});
    player.bed->frames(2);
    player.bed->hands.press(engine::Key::Q);
    player.bed->hands.press(engine::Key::S);
    player.bed->frames(50);
    player.bed->hands.release(engine::Key::Q);
    player.bed->hands.release(engine::Key::S);
    player.bed->frames(10);
    EXPECT_LT(monster->health(), health);
    EXPECT_EQ(hero().mana(), mana - 7 + (monster->health() > 0 ? 0 : 8)) << health;
    game().removeBall();
    player.bed->frames(60);
  }
}

TEST_F(Skills, TurnTheFlight) {
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg != monster) peg->object().setActive(false);  // nothing else turns it
  }
  struct Case {
    const char* skill;
    bool (*isSo)(const engine::Vec3& velocity);
  };
  for (const auto& [skill, isSo] :
       {Case{"OwnDrum", [](const engine::Vec3& velocity) { return velocity.y > 60; }},
        Case{"Grudge", [](const engine::Vec3& velocity) { return velocity.y < -60; }},
        Case{"Anvil", [](const engine::Vec3& it) { return it.y < -10 && std::abs(it.x) < 1; }}}) {
    learn(skill);
    game().fireBall(monster->object().worldPosition() + engine::Vec3(0, 15, 0), {9, 0, 0});
    player.bed->frames(2);
    use();
    EXPECT_TRUE(isSo(velocity())) << skill << " " << velocity().x << " " << velocity().y;
    game().removeBall();
    player.bed->frames(40);
  }
}

TEST_F(Skills, DropTheHeroLikeAnAnvilOnce) {
  learn("Anvil");
  fly();
  const float attack = hero().getStatValue(Stat::E_Type::AttackPower);
  use();
  EXPECT_EQ(hero().getStatValue(Stat::E_Type::AttackPower), attack * 3);
  player.bed->frames(60);
  EXPECT_LE(monster->health(), monster->maxHealth() - attack * 3);
  EXPECT_LT(hero().getStatValue(Stat::E_Type::AttackPower), attack * 2) << "but for the steam";
}

// The anvil's weight would drag them down.
TEST_F(Skills, GiveANewWayAfterAnAnvil) {
  for (const char* next : {"Grudge", "OwnDrum"}) {
    learn("Anvil");
    hero().setAbility(
        1, std::make_shared<HeroAbilityInstance>(GameParams::getAbilityDefinition(next),
                                                 AbilityInstance::BonusProperties(), 0, 1));
    game().fireBall(monster->object().worldPosition() + engine::Vec3(0, 50, 0), {0, 20, 0});
    player.bed->frames(2);
    use();
    player.tap(engine::Key::E);
    const float before = velocity().y;
    player.bed->frames(4);
    EXPECT_GT(velocity().y, before - 15) << next;
    game().removeBall();
    player.bed->frames(90);
  }
}

TEST_F(Skills, FellWhoeverIsWeakWhenAGrudgeHitsHim) {
  const float weak = 15;
  Player::undressHero();
  ASSERT_LT(hero().getStatValue(Stat::E_Type::AttackPower), weak);
  fly();
  monster->setHealth(weak);
  EXPECT_LT(lossOfATouch(), weak);
  learn("Grudge");
  use();
  monster->setHealth(weak);
  lossOfATouch();
  EXPECT_EQ(monster->health(), 0);
}

// Turned down by keys, it leads right through the monster.
TEST_F(Skills, PassThroughMonsters) {
  learn("SideStep");
  fly();
  player.bed->hands.press(engine::Key::Q);
  player.bed->hands.press(engine::Key::S);
  player.bed->frames(50);
  EXPECT_LT(UIHeroRadialTarget::lastBestInput().y, -0.95f);
  player.bed->hands.release(engine::Key::Q);
  player.bed->hands.release(engine::Key::S);
  player.bed->frames(15);
  EXPECT_LT(ObjectMan::getHeroBase()->object().worldPosition().y,
            monster->object().worldPosition().y);
  EXPECT_EQ(monster->health(), monster->maxHealth());
  player.bed->frames(60);
  EXPECT_EQ(ObjectMan::getHeroBase()->physics()->collisionGroup(), CollisionGroup::Hero);
}

// Who turns the ballista with the arrows has the other hand at the skill.
TEST_F(Skills, AreAimedWithTheArrows) {
  learn("SideStep");
  fly();
  player.bed->hands.press(engine::Key::Q);
  player.bed->hands.press(engine::Key::Down);
  player.bed->frames(50);
  EXPECT_LT(UIHeroRadialTarget::lastBestInput().y, -0.95f);
}

// Half a turn in a second is no rest, however little of it falls into a frame.
TEST_F(Skills, FollowATurningStickAtEveryFrameRate) {
  learn("SideStep");
  player.bed->hands.plugInPad();
  for (const int rate : {60, 144, 240}) {
    fly();
    player.bed->clock.step = 1.0f / static_cast<float>(rate);
    player.bed->hands.press(engine::PadButton::LeftBumper);
    for (int i = 0; i <= rate; ++i) {
      const float angle = glm::radians(180.0f * static_cast<float>(i) / static_cast<float>(rate));
      player.bed->hands.tilt(engine::PadAxis::LeftX, std::sin(angle));
      player.bed->hands.tilt(engine::PadAxis::LeftY, std::cos(angle));
      player.bed->frames();
    }
    EXPECT_LT(UIHeroRadialTarget::lastBestInput().y, -0.95f) << rate;
    player.bed->hands.release(engine::PadButton::LeftBumper);
    player.bed->frames(rate);
  }
}

TEST_F(Skills, MakeTheHeroTwiceTheSizeForAWhile) {
  learn("PuffUp");
  const auto radius = [] {
    return ObjectMan::getHeroBase()->object().get<engine::SphereCollider>()->radius();
  };
  const float before = radius();
  fly();
  use();
  EXPECT_GT(radius(), before * 2);
  player.bed->frames(4 * 60 * 2);
  EXPECT_EQ(radius(), before);
}

// Where each shot brings others, both may be the same.
TEST_F(Skills, LeaveNothingOnWhoeverHasOneTwice) {
  for (const auto& [skill, worn] : {std::pair("SoapSkill", "Bubble"), {"Pickpocket", "Gloves"}}) {
    learnTwice(skill);
    game().fireBall({-55, 60, 0}, {0, 60, 0});
    player.bed->frames(2);
    use();
    player.tap(engine::Key::E);
    EXPECT_EQ(countOnBoard(worn), 2);
    game().heroReachedFloor();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
    player.bed->frames(10);
    EXPECT_EQ(countOnBoard(worn), 0);
    EXPECT_FALSE(heroActor()->findContextEntry("WORN")) << "which couldn't be saved";
  }

  learnTwice("AllBees");
  game().fireBall({-55, 60, 0}, {0, 60, 0});
  player.bed->frames(2);
  player.bed->hands.press(engine::Key::Q);
  player.bed->frames(5);
  player.bed->hands.release(engine::Key::Q);
  player.bed->hands.press(engine::Key::E);
  player.bed->frames(5);
  EXPECT_EQ(countOnBoard("Swarm"), 1);
  player.bed->hands.release(engine::Key::E);
  player.bed->frames(5);
  EXPECT_EQ(countOnBoard("Swarm"), 0);
}

TEST_F(Skills, ShowNothingOnAHeroWhoHasLanded) {
  for (const auto& [skill, worn] : {std::pair("PuffUp", "Balloon"), {"ShieldWall", "Shields"}}) {
    learn(skill);
    game().fireBall({-55, 60, 0}, {0, 60, 0});
    player.bed->frames(2);
    player.bed->hands.press(engine::Key::Q);
    player.bed->frames();
    engine::Ref<engine::SceneObject> shown(heroActor()->object().findChild(worn));
    EXPECT_TRUE(shown);
    player.bed->hands.release(engine::Key::Q);
    game().heroReachedFloor();
    player.bed->frames(10);
    EXPECT_FALSE(shown) << worn;
  }
}

TEST_F(Skills, LastOnWhenTheFirstOfTwoEnds) {
  EnginePhysicsObject& body = *ObjectMan::getHeroBase()->physics();
  const auto isSafe = [&] { return hero().getStatValue(Stat::E_Type::Invulnerability) > 0; };
  const auto isLarge = [&] { return ObjectMan::getHeroBase()->radius() > 3; };
  const auto isWireLive = [&] {
    const auto* bug = heroActor()->findContextEntry("CLOTHESLINE");
    return bug && bug->getBoardActorValue()
                      ->object()
                      .findPath("Wire/Live")
                      ->get<engine::BoxCollider>()
                      ->isEnabled();
  };
  const std::tuple<const char*, int, std::function<bool()>> skills[] = {
      {"ShieldWall", 2, isSafe}, {"PuffUp", 4, isLarge}, {"Clothesline", 4, isWireLive}};
  for (const auto& [skill, seconds, lasts] : skills) {
    SCOPED_TRACE(skill);
    learnTwice(skill);
    game().fireBall({-30, 96, 0}, {0, 0, 0});
    const auto floatFor = [&](int frames) {
      for (int i = 0; i < frames; ++i) {
        body.setLinearVelocity({0, 0, 0});
        player.bed->frames();
      }
    };
    floatFor(2);
    use();
    floatFor(seconds * 50);
    player.tap(engine::Key::E);
    floatFor(seconds * 50);
    EXPECT_FALSE(hero().getAbility(0)->isActive());
    EXPECT_TRUE(hero().getAbility(1)->isActive());
    EXPECT_TRUE(lasts());
    floatFor(seconds * 50);
    EXPECT_FALSE(lasts());
    game().heroReachedFloor();
    player.bed->frames(10);
  }
}

TEST_F(Skills, BringGold) {
  const Profile& profile = *Profile::singleton();
  Player::undressHero();
  learn("Pickpocket");
  fly();
  use();
  const int gold = profile.loot();
  hero().modifyHealth({.amount = -50});
  const float health = hero().health();
  lossOfATouch();
  EXPECT_GT(profile.loot(), gold);
  EXPECT_GT(hero().health(), health) << "he takes more than money";
  game().removeBall();  // or he would dance on the monster's head
  player.bed->frames(4 * 60 * 2);

  ASSERT_TRUE(player.reaches<StatePlaying>());
  learn("CoinFever");
  fly();
  use();
  EXPECT_EQ(HeroState::multiplyGold(10), 20);
  EXPECT_TRUE(player.goesOnTo([] { return HeroState::multiplyGold(10) == 10; })) << "for one shot";
}

TEST_F(Skills, TurnPegsIntoCoinsForOneShot) {
  learn("CoinFever");
  fly();
  use();
  player.bed->frames(80);
  const auto somePeg = [] {
    return firstOf(ObjectMan::getPegs(), [](const PegState* one) {
      return one->definitionId() == "Peg" && one->health() > 0;
    });
  };
  PegState* peg = somePeg();
  const engine::SceneObject* coin = peg->object().findPath("Look/Coin");
  ASSERT_TRUE(coin);
  EXPECT_EQ(coin->get<engine::SpriteRenderer>()->frame(), 0);
  const auto healthOfAll = [] {
    float health = 0;
    for (const PegState* one : ObjectMan::getPegs()) health += one->isMonster() ? one->health() : 0;
    return health;
  };
  const float before = healthOfAll();
  heroActor()->performHit(*peg->boardActor());
  player.bed->frames(3);
  EXPECT_EQ(coin->get<engine::SpriteRenderer>()->frame(), 1);  // it shines
  player.bed->frames(60);
  EXPECT_LE(healthOfAll(), before - 3) << "it flies at a monster";

  const int round = Profile::singleton()->getCurrentRoundIndex();
  ASSERT_TRUE(player.wait([&] { return Profile::singleton()->getCurrentRoundIndex() > round; }));
  player.bed->frames(3);
  EXPECT_FALSE(somePeg()->object().findPath("Look/Coin"));
}

TEST_F(Skills, VisitEveryMonster) {
  learn("RoundTrip");
  std::map<PegState*, float> before;
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg->isMonster()) before[peg] = peg->health();
  }
  fly();
  use();
  game().removeBall();
  player.bed->frames(90);
  std::vector<float> losses;
  for (const auto& [peg, health] : before) losses.push_back(health - peg->health());
  std::sort(losses.begin(), losses.end());
  for (std::size_t i = 0; i < losses.size(); ++i) {
    EXPECT_EQ(losses[i], 3 * static_cast<float>(i + 1));
  }
}

TEST_F(Skills, LeaveCheeseOnTheFirstTouch) {
  learn("BadCheese");
  use();
  lossOfATouch();
  EXPECT_EQ(BuffMan::getStacksAppliedTo(monster->boardActor(), Type::Poison), 8);
  lossOfATouch();
  EXPECT_EQ(BuffMan::getStacksAppliedTo(monster->boardActor(), Type::Poison), 8);
}

// By the button on the screen as by its key.
TEST_F(Skills, AreHeldByTheirButtonOnTheScreen) {
  learn("Sparks");
  fly();
  const auto buttons = player.bed->engine->findAll<ButtonClickGuard>();
  const auto first = std::find_if(buttons.begin(), buttons.end(),
                                  [](auto* one) { return one->object().name() == "Skill"; });
  ASSERT_NE(first, buttons.end());
  engine::Vec2 place{0};
  for (const engine::Camera* camera : engine::Camera::all()) {
    if (camera->sees((*first)->object())) {
      place = camera->toPixels((*first)->object().worldPosition());
    }
  }
  player.bed->hands.moveMouse(place);
  player.bed->frames(2);
  player.bed->hands.press(engine::MouseButton::Left);
  player.bed->frames(5);
  EXPECT_LT(UIHeroRadialTarget::lastBestInput().y, 0);
  player.bed->hands.moveMouse({640, 700});
  player.bed->frames(5);
  EXPECT_TRUE(hero().getAbility(0)->isActive()) << "while it is aimed away from the button";
  EXPECT_GT(UIHeroRadialTarget::lastBestInput().y, 0);
  player.bed->hands.release(engine::MouseButton::Left);
  player.bed->frames(5);
  EXPECT_FALSE(hero().getAbility(0)->isActive());
}

TEST_F(Casts, TakeTimeAndAHitStopsThem) {
  ASSERT_TRUE(player.wait([&] { return isCasting(); }));
  player.bed->frames(20);
  EXPECT_EQ(countOnBoard("Feather"), 0) << "it winds up first";
  monster->boardActor()->modifyHealth({.reason = E_HealthModificationReason::Impact,
                                       .amount = -1,
                                       .source = heroActor(),
                                       .target = monster->boardActor()});
  player.bed->frames(40);
  EXPECT_FALSE(isCasting());
  EXPECT_EQ(countOnBoard("Feather"), 0);

  ASSERT_TRUE(player.wait([&] { return countOnBoard("Feather") > 0; }));
}

TEST_F(JackInTheBox, IsOpenUntilTheShotAfterTheTouchIsOver) {
  for (int time = 0; time < 2; ++time) {
    monster->setHealth(monster->maxHealth());
    EXPECT_EQ(lossOfATouch(), 0);
    player.bed->frames(85);
    EXPECT_GT(lossOfATouch(), 0);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
    EXPECT_GT(lossOfATouch(), 0);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  }
}

// Only a loss wakes others, and a shut box loses nothing.
TEST_F(JackInTheBox, WakesByATouch) {
  const auto* dozing = player.bed->content.find<BuffDefinition>("Dozing");
  BuffMan::applyBuff(dozing, "", heroActor(), heroActor(), monster->boardActor(), 0, 1);
  EXPECT_EQ(lossOfATouch(), 0);
  player.bed->frames(85);
  EXPECT_GT(lossOfATouch(), 0);
}

TEST_F(JackInTheBox, OpensThoughTheTouchSendsItToSleep) {
  EXPECT_EQ(lossOfATouch(), 0);
  const auto* dozing = player.bed->content.find<BuffDefinition>("Dozing");
  BuffMan::applyBuff(dozing, "", heroActor(), heroActor(), monster->boardActor(), 0, 1);
  player.bed->frames(60);
  EXPECT_GT(lossOfATouch(), 0);
}

TEST_F(ShyPortrait, ShutsItsEyesToAHeroWhoStays) {
  EXPECT_GT(lossOfATouch(), 0);
  const auto isShut = [&] { return monster->getStatValue(Stat::E_Type::Invulnerability) > 0; };
  EnginePhysicsObject& hero = *ObjectMan::getHeroBase()->physics();
  hero.setSpecificGravity(engine::Vec3(0));
  game().removeBall();
  game().fireBall(monster->object().worldPosition() + engine::Vec3(0, 10.5f, 0), {0, 0, 0});
  player.bed->frames(60);
  EXPECT_TRUE(isShut());
  hero.resetSpecificGravity();
  for (int i = 0; i < 4 && isShut(); ++i) stayNear({0, 30, 0});
  EXPECT_FALSE(isShut());
}

// Nothing else would open them: what it was about to do isn't saved.
TEST_F(ShyPortrait, HasItsEyesOpenAfterALoad) {
  const auto* shut = player.bed->content.find<BuffDefinition>("EyesAreShut");
  BoardActor* self = monster->boardActor();
  BuffMan::applyBuff(shut, "", self, self, self, 0, 1);
  EXPECT_EQ(lossOfATouch(), 0);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_LoadSaveGameIntoBoardComplete);
  EXPECT_GT(lossOfATouch(), 0);
}

TEST_F(Inkwell, BlindsUntilThreePegsHaveRung) {
  lossOfATouch();
  const auto isBlind = [&] { return BuffMan::hasBuffApplied(heroActor(), Type::Blind); };
  EXPECT_TRUE(isBlind());
  PegState* peg = firstOf(ObjectMan::getPegs(), [](auto* one) { return !one->isMonster(); });
  for (int rung = 0; rung < 3; ++rung) {
    EXPECT_TRUE(isBlind()) << rung;
    peg->boardActor()->performHit(*heroActor());
    player.bed->frames(2);
  }
  EXPECT_FALSE(isBlind());
}

TEST_F(Scissors, SnipOffWhatIsGoodAndBad) {
  for (const char* name : {"Steaming", "Mending", "General_Poisoned"}) {
    monster->setHealth(monster->maxHealth());
    const auto* buff = player.bed->content.find<BuffDefinition>(name);
    BuffMan::applyBuff(buff, name, heroActor(), heroActor(), heroActor(), 0, 3);
    EXPECT_TRUE(BuffMan::hasBuffApplied(heroActor(), buff, "")) << name;
    lossOfATouch();
    EXPECT_FALSE(BuffMan::hasBuffApplied(heroActor(), buff, "")) << name;
  }
}
