#include "FirstOf.h"
#include "GameEventDiary.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/run/StateMap.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/buffs/BuffMan.h"
#include "monsters/machines/AbilityPortal.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/OnlyBoard.h"
#include "play/Player.h"

using namespace N_game;
using engine::Vec3;

namespace {

// The hero among all machines, in the air.
class Machines : public testing::Test {
 protected:
  explicit Machines(const char* node = "PracticeMachines") : player(Player::OnBoard{node}) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    player.bed->frames(2);
    hero().object().setParent(nullptr);  // out of the bow
    Player::undressHero();
  }
  static HeroBase& hero() { return *ObjectMan::getHeroBase(); }
  static BoardActor& heroActor() { return *ObjectMan::getHeroActor(); }
  static Vec3 place() { return hero().object().worldPosition(); }
  void fly(const Vec3& from, const Vec3& velocity) {
    Game::singleton()->removeBall();
    Game::singleton()->fireBall(from, velocity);
  }
  // Nothing but what a test does moves it.
  void hover(const Vec3& where) {
    fly(where, Vec3(0));
    hero().physics()->setSpecificGravity(Vec3(0));
    player.bed->frames(2);
  }
  void learn(const char* name) {
    hero().state().setAbility(
        0, std::make_shared<HeroAbilityInstance>(GameParams::getAbilityDefinition(name),
                                                 AbilityInstance::BonusProperties(), 0, 0));
    heroActor().modifyMana({.amount = 99, .target = &heroActor()});
  }
  static std::vector<PegState*> pegs(const char* kind) {
    std::vector<PegState*> found;
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->definitionId() == kind) found.push_back(peg);
    }
    return found;
  }
  std::vector<engine::SceneObject*> spawned(E_ActorTag tag) {
    std::vector<engine::SceneObject*> found;
    for (BoardActor* actor : player.bed->engine->findAll<BoardActor>()) {
      if (actor->tag() == tag) found.push_back(&actor->object());
    }
    return found;
  }
  static bool has(const BoardActor* actor, const char* buff) {
    return BuffMan::hasBuffApplied(actor, engine::current().content().find<BuffDefinition>(buff),
                                   "");
  }

  Player player;
};
struct WindMachine : Machines {
  WindMachine() : Machines("PracticeWind") {}
};

}  // namespace

// --- Trapdoors and doors

TEST_F(Machines, WhatFallsIntoATrapdoorComesOutOfTheOtherAsFast) {
  const Vec3 in = pegs("Trapdoor")[0]->object().worldPosition();
  const Vec3 out = pegs("TrapdoorOut")[0]->object().worldPosition();
  for (const auto& [from, to] : {std::pair(in, out), std::pair(out, in)}) {
    hover(from + Vec3(0, 9, 0));
    hero().physics()->setLinearVelocity({0, -60, 0});
    player.bed->frames(10);
    EXPECT_LT(glm::distance(place(), to), 8);
    EXPECT_NEAR(hero().physics()->getLinearVelocity().y, -60, 0.1f);
    player.bed->frames(10);
    EXPECT_LT(glm::distance(place(), to), 16) << "not sent back";
  }
}

TEST_F(Machines, ATrapdoorLeavesAloneWhoIsOffTheBoardByNow) {
  hover({0, 88, 0});
  Game::singleton()->removeBall();
  const Vec3 before = place();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorEnteredAbilityPortal,
                                 AbilityPortalData{AbilityPortal::start, hero().physics()});
  EXPECT_FALSE(hero().isActive());
  EXPECT_EQ(place(), before);
}

TEST_F(Machines, TrapdoorsStayClosedBeforeTheDoors) {
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
  ASSERT_TRUE(player.wait([] { return ObjectMan::getHeroModel()->isInBallista(); }));
  player.bed->frames(30);
  EXPECT_EQ(spawned(E_ActorTag::AbilityPortalStart).size(), 0);
  EXPECT_EQ(spawned(E_ActorTag::AbilityPortalEnd).size(), 0);
}

TEST_F(Machines, TwoDoorsLeadBackThreeTimes) {
  learn("TwoDoors");
  hover({-20, 80, 0});
  player.bed->hands.press(engine::Key::Q);
  player.bed->frames(15);  // the picture is held as the skill bursts open
  EXPECT_EQ(spawned(E_ActorTag::AbilityPortalStart).size(), 1) << "the trapdoors are closed";
  EXPECT_EQ(spawned(E_ActorTag::AbilityPortalEnd).size(), 0);
  hover({-34, 40, 0});
  player.bed->hands.release(engine::Key::Q);
  player.bed->frames(3);
  EXPECT_LT(glm::distance(place(), {-20, 80, 0}), 1);
  for (int times = 2; times <= 3; ++times) {
    hover({0, 90, 0});
    hover({-34, 40, 0});
    player.bed->frames();
    EXPECT_LT(glm::distance(place(), {-20, 80, 0}), 1) << times;
  }
  player.bed->frames(30);
  EXPECT_EQ(spawned(E_ActorTag::AbilityPortalEnd).size(), 0);
}

TEST_F(Machines, ASecondPairOfDoorsForgetsTheFirst) {
  learn("TwoDoors");
  for (const Vec3& first : {Vec3(-20, 80, 0), Vec3(20, 80, 0)}) {
    hover(first);
    player.bed->hands.press(engine::Key::Q);
    player.bed->frames(15);
    EXPECT_LT(glm::distance(place(), first), 1) << "nothing leads away yet";
    hover({first.x, 40, 0});
    player.bed->hands.release(engine::Key::Q);
    player.bed->frames(3);
    EXPECT_LT(glm::distance(place(), first), 1);
    player.bed->frames(40);  // until the skill is there again
  }
}

TEST_F(Machines, TheSecondDoorOpensOnlyAwayFromTheFirst) {
  learn("TwoDoors");
  hover({-20, 80, 0});
  player.tap(engine::Key::Q);
  player.bed->frames(15);
  EXPECT_EQ(spawned(E_ActorTag::AbilityPortalEnd).size(), 0);
  hover({-20, 58, 0});
  player.bed->frames(2);
  EXPECT_EQ(spawned(E_ActorTag::AbilityPortalEnd).size(), 1);
}

TEST_F(Machines, AHarnessFliesOnceAShot) {
  const Vec3 harness = pegs("FlyingHarness")[0]->object().worldPosition();
  fly(harness + Vec3(0, 7, 0), {0, -30, 0});
  player.bed->frames(15);
  EXPECT_FALSE(hero().physics()->isEnabled());
  player.bed->frames(90);
  EXPECT_TRUE(hero().physics()->isEnabled());
  fly(harness + Vec3(0, 7, 0), {0, -30, 0});
  player.bed->frames(15);
  EXPECT_TRUE(hero().physics()->isEnabled());
}

// --- Moths

TEST_F(Machines, MothsCircleTheHeroEvenlyAndStingWhatTheyMeet) {
  const Vec3 lamp = pegs("MothLamp")[0]->object().worldPosition();
  for (int touch = 0; touch < 5; ++touch) {
    fly(lamp + Vec3(0, 8, 0), {0, -60, 0});
    player.bed->frames(8);
  }
  hover({-20, 78, 0});
  player.bed->frames(40);
  const auto moths = spawned(E_ActorTag::Wisp);
  ASSERT_EQ(moths.size(), 3);
  for (int i = 0; i < 3; ++i) {
    const Vec3 a = moths[i]->worldPosition(), b = moths[(i + 1) % 3]->worldPosition();
    EXPECT_NEAR(glm::distance(a, b), 6.5f * std::sqrt(3.0f), 1.2f);
  }
  PegState& weight = *pegs("IronWeight")[0];
  const float before = weight.health();
  hover(weight.object().worldPosition() + Vec3(-10, 0, 0));
  player.bed->frames(60);
  EXPECT_LT(weight.health(), before);
  EXPECT_EQ(std::fmod(before - weight.health(), 3.0f), 0);

  weight.boardActor()->performHit(heroActor());
  player.bed->frames(2);
  EXPECT_EQ(spawned(E_ActorTag::Wisp).size(), 2);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  player.bed->frames(2);
  EXPECT_EQ(spawned(E_ActorTag::Wisp).size(), 0);
}

// --- Sparks

TEST_F(Machines, AllWhoSparkleTakeTheSparksOfAll) {
  const std::vector<PegState*> dolls = pegs("NestingDoll");
  const auto* sparkling = engine::current().content().find<BuffDefinition>("Sparkling");
  PegState& weight = *pegs("IronWeight")[0];
  const auto spark = [&](BoardActor* actor, int count) {
    BuffMan::applyBuff(sparkling, "", actor, actor, actor, 0, count);
  };
  dolls[0]->setHealth(24);
  spark(weight.boardActor(), 2);
  spark(dolls[0]->boardActor(), 3);
  spark(&heroActor(), 1);
  const float weightBefore = weight.health(), heroBefore = heroActor().health();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PRE_RoundEnding_MonsterBuffEffectApplication);
  EXPECT_EQ(weightBefore - weight.health(), 24);
  EXPECT_EQ(heroBefore - heroActor().health(), 6);
  EXPECT_EQ(dolls[0]->health(), 0);
  EXPECT_EQ(dolls[1]->health(), dolls[1]->maxHealth());
  player.bed->frames(120);
  EXPECT_EQ(engine::SceneObject::make("x").findChildLike("Arc"), nullptr);
}

TEST_F(Machines, AWigChargesTheHeroAndAllItTouchesThen) {
  BoardActor& wig = *pegs("StaticWig")[0]->boardActor();
  const std::vector<PegState*> dolls = pegs("NestingDoll");
  heroActor().performHit(*dolls[0]->boardActor());
  heroActor().performHit(wig);
  heroActor().performHit(*dolls[1]->boardActor());
  EXPECT_FALSE(has(dolls[0]->boardActor(), "Sparkling"));
  EXPECT_TRUE(has(dolls[1]->boardActor(), "Sparkling"));
  EXPECT_TRUE(has(&wig, "Sparkling"));
  EXPECT_TRUE(has(&heroActor(), "Sparkling"));
}

// Its wire is made anew in every frame; what it sweeps over is hurt only now and then.
TEST_F(Machines, AWireRunsFromTheHeroToTheWall) {
  learn("Clothesline");
  PegState& doll = *pegs("IronWeight")[0];
  hover(doll.object().worldPosition() + Vec3(8, -4, 0));
  const float before = doll.health();
  player.tap(engine::Key::Q);
  player.bed->frames(5);
  EXPECT_EQ(before - doll.health(), 4);
  hover({-10, 70, 0});
  player.bed->frames(10);
  engine::SceneObject* wire = nullptr;
  for (auto* body : player.bed->engine->findAll<EnginePhysicsObject>()) {
    if (body->object().name() == "Live") wire = &body->object();
  }
  ASSERT_TRUE(wire);
  EXPECT_LT(glm::distance(wire->toWorld({0.5f, 0, 0}), place()), 1);
  EXPECT_NEAR(wire->toWorld({-0.5f, 0, 0}).x, -58.6f, 0.5f);
  hover(doll.object().worldPosition() + Vec3(8, -4, 0));
  player.bed->frames(100);
  EXPECT_GE(before - doll.health(), 8);
  EXPECT_LE(before - doll.health(), 16);
}

// --- Lamps

TEST_F(Machines, LiveLampsWanderOn) {
  std::vector<PegState*> lamps = pegs("Footlight");
  ASSERT_EQ(lamps.size(), 5);
  std::sort(lamps.begin(), lamps.end(), [](auto* a, auto* b) {
    return a->object().worldPosition().x < b->object().worldPosition().x;
  });
  const auto lit = [&] {
    std::string now;
    for (const PegState* lamp : lamps) now += has(lamp->boardActor(), "Live") ? "*" : "-";
    return now;
  };
  hover({-58, 95, 0});
  std::vector<std::string> seen;
  for (int frame = 0; frame < 60 * 9; ++frame) {
    player.bed->frames();
    if (seen.empty() || seen.back() != lit()) seen.push_back(lit());
  }
  EXPECT_THAT(seen, testing::IsSupersetOf({"**---", "-**--", "--**-", "---**"}));
  for (const std::string& lamps : seen) EXPECT_LE(std::count(lamps.begin(), lamps.end(), '*'), 2);

  PegState* dark = firstOf(lamps, [](auto* lamp) { return !has(lamp->boardActor(), "Live"); });
  PegState* live = firstOf(lamps, [](auto* lamp) { return has(lamp->boardActor(), "Live"); });
  const float before = heroActor().health();
  heroActor().performHit(*dark->boardActor());
  EXPECT_EQ(heroActor().health(), before);
  heroActor().performHit(*live->boardActor());
  EXPECT_EQ(heroActor().health(), before - live->getStatValue(Stat::E_Type::AttackPower));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinishedLoadingActiveBoard);
  EXPECT_EQ(lit(), "-----");
}

// --- Wind

TEST_F(WindMachine, BlowsFromEitherSideInTurnAndLeavesOnce) {
  GameEventDiary diary{E_GameEvent::EGE_ActorRemoved};
  const auto blow = [&] {
    EXPECT_TRUE(player.wait([&] {
      return !player.bed->engine->findAll<BoardActor>().empty() &&
             engine::current().findAll<BoardActor>().size() > 0 &&
             std::abs(hero().physics()->getLinearVelocity().x) > 5;
    }));
    return hero().physics()->getLinearVelocity().x;
  };
  hover({0, 88, 0});
  EXPECT_GT(blow(), 0);
  player.bed->frames(60 * 5);
  EXPECT_EQ(diary.take().size(), 1);
  hover({0, 88, 0});
  EXPECT_LT(blow(), 0);
}

TEST_F(WindMachine, BlowsNoHarderWhilePlayIsSlow) {
  hover({0, 88, 0});
  const auto speed = [] { return hero().physics()->getLinearVelocity().x; };
  ASSERT_TRUE(player.wait([&] { return speed() > 5; }));
  const float before = speed();
  SimulationTime::addTimeScaleModifier("aiming", 0.1f);
  player.bed->frames(30);
  EXPECT_GT(speed(), before);
  EXPECT_LT(speed(), before + 5);
}

// --- As a save brings them back

TEST(SavedMachines, BeginDarkOpenAndWithoutMoths) {
  ContentFolder folder;
  Player player(playOnlyOn("board_practice_machines", folder));
  ASSERT_TRUE(reachesSavedBoard(player));
  const auto countLive = [] {
    const auto pegs = ObjectMan::getPegs();
    return std::count_if(pegs.begin(), pegs.end(), [](const PegState* peg) {
      return BuffMan::hasBuffApplied(peg->boardActor(),
                                     engine::current().content().find<BuffDefinition>("Live"), "");
    });
  };
  const auto countTagged = [&](E_ActorTag tag) {
    const auto actors = player.bed->engine->findAll<BoardActor>();
    return std::count_if(actors.begin(), actors.end(),
                         [&](auto* one) { return one->tag() == tag; });
  };
  ASSERT_TRUE(player.wait([&] { return countLive() == 2; }));
  const int round = Profile::singleton()->getCurrentRoundIndex();
  Game::singleton()->fireBall({-27, 72, 0}, {0, -40, 0});  // onto the moth lamp
  ASSERT_TRUE(player.wait([&] { return countTagged(E_ActorTag::Wisp) > 0; }));
  ASSERT_TRUE(reachesRound(player, round + 1));

  player.restart();
  ASSERT_TRUE(player.choose("Continue"));
  ASSERT_TRUE(player.wait([&] { return ObjectMan::getPegCount() > 0; }));
  EXPECT_EQ(countLive(), 0);
  ASSERT_TRUE(reachesRound(player));
  EXPECT_EQ(countTagged(E_ActorTag::Wisp), 0);
  EXPECT_EQ(countTagged(E_ActorTag::AbilityPortalStart), 1);
  EXPECT_EQ(countTagged(E_ActorTag::AbilityPortalEnd), 1);
  EXPECT_TRUE(player.wait([&] { return countLive() == 2; }));
  for (const std::string& message : player.bed->messages) {
    EXPECT_EQ(message.find("Invalid board actor"), std::string::npos) << message;
  }
}
