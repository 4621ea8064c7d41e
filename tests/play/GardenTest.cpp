#include "FirstOf.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "board/Game.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/StageEvents.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/dryad/CheapThornBirdController.h"
#include "heroes/dryad/SproutManager.h"
#include "heroes/items/ItemInstance.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"
#include "save/DuskbannerStorage.h"

using namespace N_game;

namespace {

class Garden : public testing::Test {
 protected:
  explicit Garden(Way way = Way::Keys)
      : player(Player::OnBoard{.node = "PracticeGarden", .hero = E_Hero::EH_Dryad, .way = way}) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
  }
  SproutManager& garden() { return *ObjectMan::getHeroBase()->sproutManager(); }
  BoardActor& heroActor() { return *ObjectMan::getHeroActor(); }
  HeroState& hero() { return *ObjectMan::getHeroState(); }
  Game& game() { return *player.bed->engine->findAll<Game>().front(); }

  BoardActor& plant(const engine::Vec3& place) {
    BoardEventContext context;
    context.set("SOURCE", engine::Ref<BoardActor>(&heroActor()));
    context.set("SPROUT_LOAD_POS", place);
    player.bed->content.find<Action>("GrowSprout")->trigger(context);
    return *garden().getSprouts().back();
  }
  void plantRow(int count) {
    for (int i = 0; i < count; ++i) plant({-45 + 10 * i, 20, 0});
    player.bed->frames(40);  // until they have grown
  }
  void wear(const char* armor) {
    const auto* definition = player.bed->content.find<ItemDefinition>(armor);
    auto item = std::make_shared<ItemInstance>(definition, ItemInstance::BonusProperties(), 0);
    hero().setItem(item, true, -1);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ItemSlotted, ItemSlottedData{item});
  }
  void endRound() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyComplete, PegTallyCompleteData{});
  }
  void flyThrough(const BoardActor& sprout) {
    game().fireBall(sprout.object().worldPosition() + engine::Vec3(0, 6, 0), {0, -40, 0});
    player.bed->frames(10);
    game().removeBall();
    player.bed->frames(60);  // thorns take their time
  }

  // Skills, with the hero in the air above all pegs
  void learn(const char* name) {
    const Ability* skill = GameParams::getAbilityDefinition(name);
    ASSERT_TRUE(skill) << name;
    hero().setAbility(
        0, std::make_shared<HeroAbilityInstance>(skill, AbilityInstance::BonusProperties(), 0, 0));
    heroActor().modifyMana({.amount = 99, .target = &heroActor()});
  }
  void flyAt(const engine::Vec3& place) {
    game().removeBall();
    game().fireBall(place, {0, 20, 0});
    player.bed->frames(2);
  }
  engine::Vec3 heroPlace() { return ObjectMan::getHeroBase()->object().worldPosition(); }
  engine::Vec3 velocity() { return ObjectMan::getHeroBase()->physics()->getLinearVelocity(); }
  void aim(const engine::Vec3& at) {  // with the mouse, then lets go
    player.bed->hands.press(engine::Key::Q);
    player.bed->frames(2);
    player.bed->hands.moveMouse(engine::Camera::main()->toPixels(at));
    player.bed->frames(6);
    player.bed->hands.moveMouse(engine::Camera::main()->toPixels(at));  // it has come nearer
    player.bed->frames(6);
    player.bed->hands.release(engine::Key::Q);
    player.bed->frames(2);
  }
  PegState& find(const char* kind) {
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->definitionId() == kind && peg->isAlive()) return *peg;
    }
    throw std::runtime_error(kind);
  }
  static int count(const char* kind) {
    int found = 0;
    for (const PegState* peg : ObjectMan::getPegs()) {
      found += peg->definitionId() == kind && peg->isAlive();
    }
    return found;
  }

  Player player;
};

struct GardenByTouch : Garden {
  GardenByTouch() : Garden(Way::Touch) {}
};

struct Throws : engine::Living {
  Throws() { events.join<&Throws::hear>(E_GameEvent::EGE_LaunchedThornbirds, this); }
  void hear(const LaunchedThornbirdsData& birds) { count = birds.count; }
  int count = 0;
  Subscriptions events;
};

}  // namespace

TEST_F(Garden, GrowsWithEverySixthPeg) {
  PegState* peg = firstOf(ObjectMan::getPegs(), [](auto* it) { return !it->isMonster(); });
  const auto touch = [&](int times) {
    for (int i = 0; i < times; ++i) heroActor().performHit(*peg->boardActor());
    return garden().getSprouts().size();
  };
  EXPECT_EQ(touch(5), 0u);
  EXPECT_EQ(touch(1), 1u);
  EXPECT_EQ(touch(5), 1u);
  EXPECT_EQ(touch(1), 2u);
}

TEST_F(Garden, LosesItsOldestSproutsBeforeItFillsTheBoard) {
  plant({-50, 24, 0});
  for (int i = 0; i < 70; ++i) plant({-45 + i, 20, 0});
  endRound();
  player.bed->frames(60);
  const auto& sprouts = garden().getSprouts();
  EXPECT_EQ(std::ranges::count_if(sprouts, [](const auto& one) { return bool(one); }), 60);
  EXPECT_FALSE(sprouts.front());
  EXPECT_TRUE(sprouts.back());
}

TEST_F(Garden, BloomsAsTheArmorHasIt) {
  struct Case {
    const char* armor;
    std::size_t blooms;
  };
  for (const auto& [armor, blooms] : {Case{"BarkWaistcoat", 5}, Case{"RainCape", 3}}) {
    wear(armor);
    plantRow(10);
    const std::size_t before = garden().getBlooms().size();
    endRound();
    EXPECT_EQ(garden().getBlooms().size(), before + blooms) << armor;
    endRound();
    EXPECT_EQ(garden().getBlooms().size(), before + blooms) << "each sprout has one chance";
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedExit);
  }
}

TEST_F(Garden, GivesWhoFliesThroughABloomItsGift) {
  using Type = BuffDefinition::E_Type;
  struct Case {
    const char* armor;
    std::function<float()> measure;
    bool grows;
  };
  const auto stacks = [&](Type type) {
    return [this, type] { return float(BuffMan::getStacksAppliedTo(&heroActor(), type)); };
  };
  const auto monsters = [&] {
    float health = 0;
    for (const PegState* peg : ObjectMan::getPegs()) health += peg->isMonster() ? peg->health() : 0;
    return health;
  };
  const std::vector<Case> cases = {
      {"LeafCoat", [&] { return hero().health(); }, true},
      {"RainCape", [&] { return hero().mana(); }, true},
      {"NettleSkirt", monsters, false},
      {"BarkWaistcoat", stacks(Type::Shield), true},
      {"MushroomHat", stacks(Type::Poison), true},
      {"PondBoots",
       [&] {
         const auto actors = player.bed->engine->findAll<BoardActor>();
         return float(std::count_if(actors.begin(), actors.end(),
                                    [](auto* actor) { return actor->object().name() == "Frog"; }));
       },
       true}};
  BoardActor& sprout = plant({0, 24, 0});
  player.bed->frames(40);
  for (const Case& it : cases) {
    wear(it.armor);
    heroActor().modifyOwnHealth(E_HealthModificationReason::Debug, -30);
    heroActor().modifyMana({.amount = -20, .target = &heroActor()});
    garden().tryBloom(&sprout);
    const float before = it.measure();
    flyThrough(sprout);
    EXPECT_EQ(it.measure() > before, it.grows) << it.armor;
    EXPECT_NE(it.measure(), before) << it.armor;
    EXPECT_TRUE(garden().getBlooms().empty()) << it.armor;
    const float after = it.measure();
    flyThrough(sprout);
    EXPECT_EQ(it.measure(), after) << "there is but one gift: " << it.armor;
  }
}

// With the draws that each sprout has had, and only with blooms that still have a sprout.
TEST_F(Garden, IsSavedWithItsBoard) {
  plantRow(3);
  endRound();
  plantRow(5);
  while (!garden().getBlooms().empty()) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_BloomConsumed,
                                   BloomConsumedData{garden().getClosestSproutActorToPoint(
                                       garden().getBlooms().front().position)});
  }
  BoardActor& left = *garden().getSprouts()[2];
  BoardActor& eaten = *garden().getSprouts()[4];
  garden().tryBloom(&left);
  garden().tryBloom(&eaten);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DestroyActorRequested,
                                 DestroyActorRequestedData{.actor = &eaten});
  player.bed->frames(2);
  const engine::Vec3 place = left.object().worldPosition();
  DuskbannerStorage::saveGame(0);

  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedExit);
  ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0)) << player.bed->messages.back();
  ASSERT_EQ(garden().getSprouts().size(), 7u);
  ASSERT_EQ(garden().getBlooms().size(), 1u);
  EXPECT_EQ(garden().getBlooms()[0].position, place);
  EXPECT_EQ(garden().getSprouts()[2]->object().worldPosition(), place);
  endRound();  // only the four new ones draw
  EXPECT_LE(garden().getBlooms().size(), 1u + 3u);
  for (int old : {0, 1})
    EXPECT_FALSE(garden().doesSproutHaveBloom(garden().getSprouts()[old]->object()));
}

TEST_F(Garden, ThrowsThornsFromAllSproutsNearTheHero) {
  learn("Briars");
  PegState& drum = find("Drum");
  const engine::Vec3 above = drum.object().worldPosition() + engine::Vec3(4, 22, 0);
  for (float x : {-6.f, 0.f, 6.f, 40.f}) plant(above + engine::Vec3(x, 6, 0));
  player.bed->frames(40);
  Throws throws;
  flyAt(above);
  aim(above + engine::Vec3(0, -20, 0));
  EXPECT_EQ(throws.count, 4) << "her own, and those of three sprouts";
  EXPECT_EQ(garden().getActiveThornBirds().size(), 4u);
  game().removeBall();
  player.bed->frames(120);
  EXPECT_TRUE(garden().getActiveThornBirds().empty());
  EXPECT_LE(drum.health(), drum.maxHealth() - 4);
  EXPECT_TRUE(BuffMan::hasBuffApplied(drum.boardActor(), BuffDefinition::E_Type::Thorns));
}

// Whatever the form of its body.
TEST_F(Garden, HasThornsForEveryMonster) {
  for (const PegDefinition* peg : player.bed->content.all<PegDefinition>()) {
    if (!peg->isMonster || !peg->prefab) continue;
    EXPECT_GT(peg->radius(), 1) << peg->name();
  }
}

TEST_F(Garden, LosesAThornToEachPaperBatThatItMeets) {
  learn("Briars");
  const engine::Vec3 place{0, 92, 0};
  flyAt(place);
  aim(place + engine::Vec3(0, -20, 0));
  ASSERT_EQ(garden().getActiveThornBirds().size(), 1u);
  const engine::Vec3 thorn = garden().getActiveThornBirds()[0]->object().worldPosition();
  const engine::Ref<engine::SceneObject> bat = &player.bed->engine->instantiate(
      *player.bed->content.find<engine::Template>("monsters/paper-bat"), thorn, engine::noRotation);
  player.bed->frames(3);
  EXPECT_TRUE(garden().getActiveThornBirds().empty());
  EXPECT_FALSE(bat);
}

TEST_F(Garden, IsPlantedAndWokenByASkill) {
  learn("Bloom");
  wear("BarkWaistcoat");
  plantRow(9);
  flyAt({0, 95, 0});
  player.tap(engine::Key::Q);
  EXPECT_EQ(garden().getSprouts().size(), 10u);
  EXPECT_EQ(garden().getBlooms().size(), 5u);
}

// A sprout is chosen by whatever the player holds, and the hero comes out beyond it.
TEST_F(Garden, LeadsTheHeroToASprout) {
  engine::ScriptedHands& hands = player.bed->hands;
  learn("RootRoute");
  plant({-40, 90, 0});
  plant({40, 90, 0});
  player.bed->frames(40);
  const auto toPixels = [](const engine::Vec3& at) { return engine::Camera::main()->toPixels(at); };
  struct Case {
    const char* device;
    std::function<void()> hold, letGo;
  };
  const Case cases[] = {{"mouse",
                         [&] {
                           hands.press(engine::Key::Q);
                           hands.moveMouse(toPixels({40, 90, 0}));
                         },
                         [&] { hands.release(engine::Key::Q); }},
                        {"keys",
                         [&] {
                           hands.press(engine::Key::Q);
                           hands.press(engine::Key::D);
                         },
                         [&] {
                           hands.release(engine::Key::Q);
                           hands.release(engine::Key::D);
                         }},
                        {"pad",
                         [&] {
                           hands.plugInPad();
                           hands.press(engine::PadButton::LeftBumper);
                           hands.tilt(engine::PadAxis::LeftX, 1);
                         },
                         [&] {
                           hands.release(engine::PadButton::LeftBumper);
                           hands.tilt(engine::PadAxis::LeftX, 0);
                         }}};
  for (const Case& it : cases) {
    flyAt({0, 88, 0});
    const float mana = hero().mana();
    it.hold();
    player.bed->frames(30);
    it.letGo();
    player.bed->frames(17);
    EXPECT_GT(heroPlace().x, 40) << it.device;
    EXPECT_GT(velocity().x, 40) << it.device;
    EXPECT_EQ(hero().mana(), mana - 8) << it.device;
    player.bed->frames(40);
    EXPECT_GT(SimulationTime::getSimulationSpeed(), 0.5f) << it.device;
  }
}

// The monster beside the sprout, not the one beside the hero.
TEST_F(Garden, TripsTheMonsterWhereTheHeroComesOut) {
  learn("RootRoute");
  const BoardActor& drum = *find("Drum").boardActor();
  const engine::Vec3 place = drum.object().worldPosition();
  plant(place + engine::Vec3(0, 8, 0));
  flyAt({-place.x, 90, 0});
  aim(place + engine::Vec3(0, 8, 0));
  for (const PegState* peg : ObjectMan::getPegs()) {
    EXPECT_EQ(BuffMan::hasBuffApplied(peg->boardActor(), BuffDefinition::E_Type::Weak),
              peg->boardActor() == &drum)
        << peg->definitionId();
  }
}

TEST_F(GardenByTouch, LeadsTheHeroToASprout) {
  learn("RootRoute");
  plant({-40, 90, 0});
  plant({40, 90, 0});
  player.bed->frames(40);
  flyAt({0, 88, 0});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);  // half of the screen each
  player.bed->hands.touch({200, 400});
  player.bed->frames(2);
  player.bed->hands.dragTouch({260, 400});
  player.bed->frames(20);
  player.bed->hands.liftTouch();
  player.bed->frames(17);
  EXPECT_GT(heroPlace().x, 40);
}

TEST_F(Garden, KeepsTheHeroWhoPointsAtNothing) {
  learn("RootRoute");
  plant({0, 40, 0});
  flyAt({0, 90, 0});
  const float mana = hero().mana();
  aim({0, 100, 0});
  EXPECT_LT(std::abs(heroPlace().x), 5);
  EXPECT_EQ(hero().mana(), mana);
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0.5f);
}

// While play is slow, the player's time is not.
TEST_F(Garden, ShowsHowLongASkillCanStillBeAimed) {
  learn("RootRoute");
  plant({20, 40, 0});
  flyAt({0, 90, 0});
  engine::SceneObject& time = *ObjectMan::getHeroBase()->object().findChild("Time");
  player.bed->hands.press(engine::Key::Q);
  player.bed->frames(2);
  const auto& lamps = *time.get<engine::SpriteRenderer>();
  EXPECT_EQ(lamps.frame(), 0);  // all are lit
  player.bed->frames(110);      // of 120
  EXPECT_TRUE(time.isActive());
  EXPECT_GT(lamps.frame(), lamps.frameCount() * 0.8f);
}

TEST_F(Garden, LeavesAloneWhoHasLanded) {
  learn("RootRoute");
  plant({20, 40, 0});
  flyAt({0, 60, 0});
  player.bed->hands.press(engine::Key::Q);
  player.bed->frames(5);
  game().removeBall();
  player.bed->hands.release(engine::Key::Q);
  player.bed->frames(20);
  EXPECT_FALSE(ObjectMan::getHeroBase()->isActive());
  EXPECT_LT(heroPlace().x, 5);
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0.5f);
}

TEST_F(Garden, SendsIvyFromJarToJar) {
  learn("IvyGossip");
  const int jars = count("GoldJar");
  PegState& drum = find("Drum");
  flyAt({0, 90, 0});
  aim({-45, 73, 0});
  EXPECT_EQ(count("GoldJar"), jars - 1);
  game().removeBall();
  player.bed->frames(60);
  EXPECT_EQ(count("GoldJar"), jars - 4);
  EXPECT_LT(drum.health(), drum.maxHealth()) << "it stands beside two of them";
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0.5f);
}

TEST_F(Garden, LetsNobodyAimAtWhatIsNotThere) {
  const auto canAim = [&](const char* skill) {
    learn(skill);
    flyAt({0, 90, 0});
    player.bed->hands.press(engine::Key::Q);
    player.bed->frames(2);
    const bool isAiming = hero().getAbility(0)->isActive();
    player.bed->hands.release(engine::Key::Q);
    player.bed->frames(2);
    return isAiming;
  };
  EXPECT_FALSE(canAim("RootRoute"));
  plant({0, 40, 0});
  EXPECT_TRUE(canAim("RootRoute"));
  EXPECT_TRUE(canAim("IvyGossip"));
  while (count("GoldJar") > 0) find("GoldJar").setHealth(0);
  EXPECT_FALSE(canAim("IvyGossip"));
}

TEST_F(Garden, GluesAMonsterAndGrowsBeforeIt) {
  learn("SapSpit");
  PegState& drum = find("Drum");
  flyAt(drum.object().worldPosition() + engine::Vec3(0, 20, 0));
  aim(drum.object().worldPosition());
  game().removeBall();
  player.bed->frames(30);
  EXPECT_TRUE(BuffMan::hasBuffApplied(drum.boardActor(), BuffDefinition::E_Type::Webbed));
  ASSERT_EQ(garden().getSprouts().size(), 1u);
  EXPECT_LT(glm::distance(garden().getSprouts()[0]->object().worldPosition(),
                          drum.object().worldPosition()),
            10);
}

TEST_F(Garden, IsEatenWhole) {
  learn("Harvest");
  plantRow(4);
  heroActor().modifyOwnHealth(E_HealthModificationReason::Debug, -50);
  const float health = hero().health(), attack = hero().getStatValue(Stat::E_Type::AttackPower);
  flyAt({0, 95, 0});
  player.tap(engine::Key::Q);
  player.bed->frames(2);
  EXPECT_EQ(garden().getClosestSproutActorToPoint({0, 20, 0}), nullptr);
  EXPECT_EQ(hero().health(), health + 12);
  EXPECT_EQ(hero().getStatValue(Stat::E_Type::AttackPower), attack + 12);
  heroActor().performHit(*find("Drum").boardActor());
  EXPECT_EQ(hero().getStatValue(Stat::E_Type::AttackPower), attack);
}

TEST_F(Garden, DrawsASwarmToItself) {
  learn("AllBees");
  const auto wayInHalfASecond = [&] {
    flyAt({-30, 90, 0});
    player.bed->hands.press(engine::Key::Q);
    player.bed->hands.press(engine::Key::D);
    player.bed->frames(30);
    const float way = heroPlace().x + 30;
    player.bed->hands.release(engine::Key::Q);
    player.bed->hands.release(engine::Key::D);
    player.bed->frames(40);
    return way;
  };
  const float alone = wayInHalfASecond();
  EXPECT_GT(alone, 10);
  plant({10, 90, 0});
  heroActor().modifyMana({.amount = 99, .target = &heroActor()});
  EXPECT_GT(wayInHalfASecond(), alone * 1.1f);
}

TEST_F(Garden, ServesEachWeaponInItsWay) {
  const auto wield = [&](const char* weapon) {
    const auto* definition = player.bed->content.find<ItemDefinition>(weapon);
    hero().setItem(std::make_shared<ItemInstance>(definition, ItemInstance::BonusProperties(), 0),
                   true, -1);
  };
  const auto attack = [&] { return hero().getStatValue(Stat::E_Type::AttackPower); };
  BoardActor& sprout = plant({-6, 24, 0});
  player.bed->frames(40);

  wield("WateringCan");
  float before = attack();
  flyThrough(sprout);
  EXPECT_EQ(attack(), before + 3);

  wield("BeanPole");
  const auto throwsUp = [&](const BoardActor& from) {
    game().fireBall(from.object().worldPosition() + engine::Vec3(0, 6, 0), {0, -40, 0});
    player.bed->frames(8);
    const bool isThrown = velocity().y > 50;
    game().removeBall();
    return isThrown;
  };
  EXPECT_TRUE(throwsUp(sprout));
  EXPECT_FALSE(throwsUp(sprout)) << "once a shot";
  BoardActor& young = plant({10, 24, 0});
  player.bed->frames(40);
  EXPECT_FALSE(throwsUp(young)) << "or a shot would never end";
  young.object().destroyNow();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
  EXPECT_FALSE(throwsUp(sprout)) << "or some monsters could never be reached";
  heroActor().performHit(*find("SmallPeg").boardActor());
  EXPECT_TRUE(throwsUp(sprout));

  wield("Shears");  // the sprout is gone while it is being touched
  before = attack();
  flyThrough(sprout);
  EXPECT_EQ(attack(), before + 12);
  EXPECT_EQ(garden().getClosestSproutActorToPoint({-6, 24, 0}), nullptr);

  wield("TwigBow");
  PegState &drum = find("Drum"), &next = find("Pincushion");
  next.setHealth(next.maxHealth());  // a flight before may have met it
  heroActor().performHit(*drum.boardActor());
  player.bed->frames(60);
  EXPECT_EQ(next.health(), next.maxHealth() - 4);

  wield("Trowel");
  drum.boardActor()->modifyHealth({.reason = E_HealthModificationReason::Impact,
                                   .amount = -99,
                                   .source = &heroActor(),
                                   .target = drum.boardActor()});
  player.bed->frames(2);
  const auto& sprouts = garden().getSprouts();
  EXPECT_EQ(std::count_if(sprouts.begin(), sprouts.end(), [](const auto& it) { return bool(it); }),
            2);
}

// Paper bats eat thorns, and it does them no good.
TEST_F(Garden, LosesThornsToBats) {
  const auto make = [&](const char* what, const engine::Vec3& at) -> engine::SceneObject& {
    return player.bed->engine->instantiate(*player.bed->content.find<engine::Template>(what), at,
                                           engine::noRotation);
  };
  engine::Ref<engine::SceneObject> bat = &make("monsters/paper-bat", {0, 95, 0});
  make("garden/thorn", {-8, 95, 0});
  player.bed->frames(8);
  EXPECT_FALSE(bat);
  EXPECT_TRUE(garden().getActiveThornBirds().empty());
}

TEST_F(Garden, StaysBehindWithItsBoard) {
  plantRow(3);
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StateMap>());
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  EXPECT_TRUE(garden().getSprouts().empty());
  for (const auto* actor : player.bed->engine->findAll<BoardActor>()) {
    EXPECT_NE(actor->tag(), E_ActorTag::Sprout);
  }
}
