#include "FirstOf.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "board/Game.h"
#include "board/events/BoardEventContext.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Collider.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/actions/Action.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/OnlyBoard.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// The monsters of the practice scene for props, one of each, and a hero who is thrown at them.
class Props : public testing::Test {
 protected:
  Props() : player(Player::OnBoard{"PracticeProps"}) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
  }

  PegState& find(const char* kind) {
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->definitionId() == kind) return *peg;
    }
    throw std::runtime_error(std::string("there is no ") + kind);
  }
  int count(const char* kind) {
    const auto pegs = ObjectMan::getPegs();
    return static_cast<int>(std::count_if(pegs.begin(), pegs.end(),
                                          [&](auto* peg) { return peg->definitionId() == kind; }));
  }
  int countActors(const char* name) {
    const auto actors = player.bed->engine->findAll<BoardActor>();
    return static_cast<int>(std::count_if(
        actors.begin(), actors.end(), [&](auto* actor) { return actor->object().name() == name; }));
  }
  static float lossOf(const PegState& monster) { return monster.maxHealth() - monster.health(); }

  void seconds(float time) { player.bed->frames(static_cast<int>(time * 60)); }
  // From there, seen from the monster, toward it; and what that takes from it.
  float throwAt(PegState& monster, const engine::Vec3& from) {
    const float before = monster.health();
    game().removeBall();
    game().fireBall(monster.object().worldPosition() + from, glm::normalize(-from) * 60.0f);
    seconds(0.4f);
    return before - monster.health();
  }
  float bump(PegState& monster) {
    const float before = monster.health();
    hero->performHit(*monster.boardActor());
    player.bed->frames(2);
    return before - monster.health();
  }
  float hurtBySkill(BoardActor& target) {  // by 1
    const float before = target.health();
    BoardEventContext context;
    context.set("SOURCE", engine::Ref<BoardActor>(hero));
    context.set("TARGET", engine::Ref<BoardActor>(&target));
    player.bed->content.find<Action>("Break")->trigger(context);
    player.bed->frames(2);
    return before - target.health();
  }
  void fell(PegState& monster) {
    monster.setHealth(1);
    hurtBySkill(*monster.boardActor());
    if (monster.isAlive()) throwAt(monster, {0, 12, 0});
  }
  void fellAllBut(const PegState& one, const PegState& other) {
    for (PegState* peg : ObjectMan::getPegs()) {
      const bool isMeant = peg != &one && peg != &other && peg->isMonster() && peg->isAlive();
      if (isMeant && peg->definitionId() != "PaperKing") fell(*peg);
    }
  }
  void beginRound() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
    player.bed->frames(2);
  }
  Game& game() { return *player.bed->engine->findAll<Game>().front(); }

  Player player;
  BoardActor* hero = ObjectMan::getHeroActor();
};

}  // namespace

TEST_F(Props, AFirecrackerTakesAllOthersAlong) {
  PegState& moon = find("PaperMoon");
  fell(find("Firecracker"));
  EXPECT_EQ(lossOf(moon), 0) << "it has a fuse";
  seconds(6);
  EXPECT_GE(lossOf(moon), 15);
  EXPECT_EQ(lossOf(find("MagicLantern")), lossOf(moon));
  EXPECT_EQ(countActors("FuseSpark"), 0);
}

TEST_F(Props, AnUmbrellaIsOnlyHurtFromBeneath) {
  PegState& umbrella = find("Umbrella");
  EXPECT_EQ(throwAt(umbrella, {0, 14, 0}), 0);
  EXPECT_GT(throwAt(umbrella, {0, -11, 0}), 0);
  umbrella.setHealth(umbrella.maxHealth());
  EXPECT_GT(throwAt(umbrella, {0, 14, 0}), 0) << "it is shut";
  game().removeBall();
  umbrella.setHealth(umbrella.maxHealth());
  beginRound();
  beginRound();
  seconds(1);
  EXPECT_EQ(throwAt(umbrella, {0, 14, 0}), 0) << "it is open again";
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg != &umbrella) peg->setHealth(0);
  }
  beginRound();
  seconds(1);
  EXPECT_GT(throwAt(umbrella, {0, 14, 0}), 0) << "alone it stays shut";
}

TEST_F(Props, ALookingGlassThrowsBackAllButTheHero) {
  PegState& glass = find("LookingGlass");
  throwAt(find("PaperMoon"), {0, 11, 0});
  EXPECT_EQ(hurtBySkill(*glass.boardActor()), 0);
  seconds(0.9f);
  EXPECT_EQ(countActors("Shard"), 1);
  EXPECT_GT(throwAt(glass, {0, 12, 0}), 0);
  EXPECT_EQ(hurtBySkill(*glass.boardActor()), 0);
}

TEST_F(Props, APaperKingLivesByHisSubjects) {
  PegState& king = find("PaperKing");
  EXPECT_EQ(bump(king), 0);
  fell(find("PaperMoon"));
  const float perSubject = lossOf(king);
  EXPECT_GE(perSubject, 20);
  EXPECT_EQ(bump(king), 0) << "he has more of them";
  fell(find("LookingGlass"));  // before the level rises, and with it a curtain
  fellAllBut(king, find("Umbrella"));
  king.setHealth(perSubject + 10);
  fell(find("Umbrella"));
  EXPECT_EQ(king.health(), 10);
  EXPECT_GT(bump(king), 0) << "he stands alone";
}

TEST_F(Props, AGhostRisesUnderALooseHat) {
  fell(find("BedsheetGhost"));
  EXPECT_EQ(countActors("Sheet"), 1);
  seconds(4);
  EXPECT_EQ(countActors("Sheet"), 0);
  EXPECT_EQ(count("LooseHat"), 1);
  EXPECT_LT(find("BedsheetGhostAgain").health(), find("BedsheetGhost").maxHealth());
}

TEST_F(Props, AGhostWithoutHatsHauntsAStand) {
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg->definitionId() == "LooseHat") peg->setHealth(0);
  }
  fell(find("BedsheetGhost"));
  seconds(4);
  EXPECT_EQ(count("HauntedHatstand"), 1);
  EXPECT_EQ(count("BedsheetGhostAgain"), 0);
}

TEST_F(Props, TheLastGhostStaysDown) {
  PegState& ghost = find("BedsheetGhost");
  fell(find("LookingGlass"));
  fellAllBut(ghost, ghost);
  ASSERT_FALSE(find("PaperKing").isAlive()) << "with the last of his subjects but one";
  fell(ghost);
  EXPECT_EQ(countActors("Sheet"), 0);
}

TEST_F(Props, AMagicLanternOpensAShutterARoundButForAHit) {
  PegState& lantern = find("MagicLantern");
  bump(lantern);
  for (int round = 0; round < 4; ++round) beginRound();
  seconds(12);
  EXPECT_EQ(countActors("PaperBat"), 0);
  beginRound();
  seconds(12);
  EXPECT_GE(countActors("PaperBat"), 1);
  EXPECT_LE(countActors("PaperBat"), 4);
}

TEST_F(Props, ACartwheelersBootsHurtButNotItsBelly) {
  PegState& wheeler = find("Cartwheeler");
  hero->statCollection()->getStat(Stat::E_Type::Dodge)->setBaseValue(-99);  // no cardboard
  const auto fallOn = [&](const engine::Vec3& place) {
    const float before = hero->health();
    game().removeBall();
    game().fireBall(place, {0, 0, 0});
    player.bed->frames(6);
    return before - hero->health();
  };
  EXPECT_GE(fallOn(wheeler.object().findChild("LeftBoot")->worldPosition()), 7);
  EXPECT_EQ(fallOn(wheeler.object().worldPosition()), 0);
}

TEST_F(Props, APaperMoonLendsItsLightness) {
  throwAt(find("PaperMoon"), {0, 11, 0});
  const auto speed = [] { return ObjectMan::getHeroBase()->physics()->getLinearVelocity().y; };
  const float before = speed();
  seconds(0.1f);
  EXPECT_LT(before - speed(), 5) << "12.5 is what it would be";
}

TEST_F(Props, TwoTelephonesTalkOverACordUntilOneFalls) {
  seconds(1);  // it takes them half of that to begin
  PegState& tin = find("TinTelephone");
  const auto cords = [&] {
    const auto lines = player.bed->engine->findAll<engine::BoxCollider>();
    return std::count_if(lines.begin(), lines.end(),
                         [](auto* line) { return line->object().name() == "Line"; });
  };
  int talks = 0;
  for (int half = 0; half < 24; ++half) {  // 3 seconds on, 3 off
    seconds(0.5f);
    talks += cords() == 1;
  }
  EXPECT_NEAR(talks, 12, 2);
  fell(tin);
  for (int half = 0; half < 12; ++half) {
    seconds(0.5f);
    EXPECT_EQ(cords(), 0) << half;
  }
}

// Deep in the evening its bite is worse, but there is still only one.
TEST(FalsePurse, BitesOnceAndLosesAButtonWithEachBump) {
  Player player(Player::OnBoard{.node = "Cloakroom", .depth = 30, .scene = "board_treasure_lost"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const PegState& purse =
      *firstOf(ObjectMan::getPegs(), [](auto* peg) { return peg->definitionId() == "StrayPurse"; });
  const auto bite = [&] { return purse.getStatValue(Stat::E_Type::AttackPower); };
  EXPECT_GT(bite(), 6);
  ObjectMan::getHeroActor()->performHit(*purse.boardActor());
  player.bed->frames(30);
  EXPECT_EQ(bite(), 0);
  EXPECT_TRUE(Profile::singleton()->getEnemyAbilityLearned(*purse.definition()));
  const auto isTorn = [&](const char* button) {
    return purse.object().findChild(button)->get<engine::Animator>()->isIn("tears");
  };
  EXPECT_TRUE(isTorn("Button1"));
  EXPECT_FALSE(isTorn("Button2"));
}

TEST(SavedProps, GoOnWhereTheyWere) {
  ContentFolder folder;
  Player player(playOnlyOn("board_practice_props", folder));
  ASSERT_TRUE(reachesSavedBoard(player));
  const auto find = [](const char* kind) {
    return firstOf(ObjectMan::getPegs(), [&](auto* peg) { return peg->definitionId() == kind; });
  };
  const auto shuttersOpen = [&] {
    return find("MagicLantern")->boardActor()->findContextEntry("SUMMONCOUNT")->getIntValue();
  };
  const auto countCords = [&] {
    const auto actors = player.bed->engine->findAll<BoardActor>();
    return std::count_if(actors.begin(), actors.end(),
                         [](auto* actor) { return actor->object().name() == "Cord"; });
  };
  EXPECT_EQ(countCords(), 2);
  ASSERT_TRUE(endsRound(player));
  EXPECT_EQ(shuttersOpen(), 1);

  ASSERT_TRUE(comesBack(player));
  EXPECT_EQ(shuttersOpen(), 1);
  EXPECT_TRUE(
      find("MagicLantern")->object().findChild("Lens")->get<engine::Animator>()->isIn("one"));
  EXPECT_EQ(countCords(), 2);
  EXPECT_GT(find("PaperKing")->getStatValue(Stat::E_Type::Invulnerability), 0);
  for (const std::string& message : player.bed->messages) {
    EXPECT_EQ(message.find("Invalid board actor"), std::string::npos) << message;
  }
}

// Those of several solid parts as well: nobody lies on them for long.
TEST(Defeated, AreClearedAwayWhereverTheHeroBumpsThem) {
  struct Case {
    const char* board;
    const char* kind;
    float part;  // to the right of its middle
  };
  for (const Case& c :
       {Case{"PracticeMonsters", "PlasterTwins", -4.8f}, {"PracticeProps", "Umbrella", 0}}) {
    SCOPED_TRACE(c.kind);
    Player player(Player::OnBoard{c.board});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    const auto pegs = ObjectMan::getPegs();
    const auto found = std::ranges::find(pegs, std::string(c.kind), &PegState::definitionId);
    ASSERT_NE(found, pegs.end());
    const engine::Ref<PegState> monster = *found;
    const engine::Vec3 above = monster->object().worldPosition() + engine::Vec3(c.part, 14, 0);
    monster->modifyHealth({.amount = -monster->health(), .target = monster->boardActor()}, false);
    for (int bumps = 0; bumps < 8 && monster; ++bumps) {
      Game::singleton()->removeBall();
      Game::singleton()->fireBall(above, {0, -60, 0});
      player.bed->frames(24);
    }
    EXPECT_FALSE(monster);
  }
}
