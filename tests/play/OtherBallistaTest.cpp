#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StateFinale.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateRunReview.h"
#include "board/Game.h"
#include "board/pegs/PegModel.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/cards/UIEnemyModel.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "services/leaderboards/PlayerInfoDatabase.h"

using namespace N_game;

namespace {

struct OtherBallista : testing::Test {
  OtherBallista() : player(Player::OnBoard{"UnderTheBallista"}) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    player.undressHero();
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->isBoss()) boss = peg;
      if (peg->definitionId() == "SmallPeg") pegs.push_back(peg->boardActor());
    }
    player.bed->engine->findAll<Game>().front()->fireBall({-40, 95, 0}, {0, 0, 0});
    ObjectMan::getHeroBase()->physics()->setSpecificGravity({0, 0, 0});  // it stays up there
  }

  void ring(int count) {
    for (int i = 0; i < count; ++i) {
      ObjectMan::getHeroActor()->performHit(*pegs.at(_rung++));
      player.bed->frames();
    }
  }
  // How often the hero's own strength a touch costs it.
  float touch() {
    const float strength = ObjectMan::getHeroState()->getStatValue(Stat::E_Type::AttackPower);
    const float before = boss->health();
    ObjectMan::getHeroActor()->performHit(*boss->boardActor());
    player.bed->frames(2);
    return (before - boss->health()) / strength;
  }
  void diveAtBoss() {
    Game& game = *player.bed->engine->findAll<Game>().front();
    game.removeBall();
    game.fireBall(boss->object().worldPosition() + engine::Vec3(0, 14, 0), {0, -80, 0});
    ASSERT_TRUE(player.wait([this] {
      // Straight from the ballista its touch would cost the hero nothing.
      ObjectMan::getHeroActor()->setIntContextEntry("FLIES_STRAIGHT", 0);
      return boss->health() == 0;
    }));
  }
  // Whether the run is won by a touch that takes all that the boss and the hero have left.
  bool isBeatenWithTheLastHealth() {
    BoardActor* hero = ObjectMan::getHeroActor();
    hero->modifyOwnHealth(E_HealthModificationReason::Debug, 1 - hero->health());
    boss->setHealth(1);
    diveAtBoss();
    EXPECT_TRUE(player.reaches<StateRunReview>());
    return PlayerInfoDatabase::singleton()->dbFile().entries.begin()->second.isVictory;
  }
  bool isLoaded() const { return boss->abilityCaster()->hasActiveAbility(); }

  Player player;
  PegState* boss = nullptr;
  std::vector<BoardActor*> pegs;

 private:
  int _rung = 0;
};

}  // namespace

TEST_F(OtherBallista, LoadsAtEveryFifthPegAndIsHurtMostWhileItDoes) {
  EXPECT_EQ(touch(), 1);
  ring(4);
  EXPECT_FALSE(isLoaded());
  ring(1);
  EXPECT_TRUE(isLoaded());
  EXPECT_EQ(touch(), 3);
  EXPECT_FALSE(isLoaded()) << "the bolt has burst";
  EXPECT_EQ(touch(), 1);
  ring(5);
  EXPECT_TRUE(isLoaded());
}

TEST_F(OtherBallista, HurriesWhenLittleOfItIsLeft) {
  boss->setHealth(boss->maxHealth() / 4);
  ring(5);
  EXPECT_TRUE(player.wait([this] { return !isLoaded(); })) << "it shoots";
  ring(2);
  EXPECT_FALSE(isLoaded());
  ring(1);
  EXPECT_TRUE(isLoaded());
}

TEST_F(OtherBallista, ChangesOnItsCardToo) {
  const PegModel* likeness = nullptr;
  for (const auto* card : player.bed->engine->findAll<UIEnemyModel>()) {
    if (card->enemyPegDefinitionId() == boss->definitionId()) likeness = card->pegModel();
  }
  ASSERT_TRUE(likeness);
  const auto& body = *likeness->object().findPath("Look/Front/Body")->get<engine::SpriteRenderer>();
  EXPECT_EQ(body.frame(), 0);
  boss->boardActor()->modifyOwnHealth(E_HealthModificationReason::Debug, -0.6f * boss->health());
  player.bed->frames(10);
  EXPECT_EQ(body.frame(), 1);
}

// The blow ends the run while it is still being dealt: the hero's body leaves the world then.
TEST_F(OtherBallista, FallsToTheHeroWhoStaysInTheAir) {
  boss->setHealth(1);
  diveAtBoss();
  const engine::Vec3 place = ObjectMan::getHeroBase()->object().worldPosition();
  player.bed->frames(60);
  EXPECT_EQ(ObjectMan::getHeroBase()->object().worldPosition(), place);
  EXPECT_TRUE(player.reaches<StateDemoEndFlow>());
}

TEST_F(OtherBallista, IsSeenToFallAlsoToAPuffedUpHero) {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_OverrideHitsToRemovePegs, 0);
  boss->setHealth(1);
  const engine::Ref<PegState> fallen = boss;
  diveAtBoss();
  player.bed->frames(60);
  EXPECT_TRUE(fallen);
}

TEST_F(OtherBallista, RaisesNoChestsWhenAPegFallsAfterIt) {
  boss->setHealth(1);
  diveAtBoss();
  player.bed->frames(10);
  ring(1);
  player.bed->frames(10);
  EXPECT_FALSE(player.isIn<StateFinale>());
}

// One touch is the last for both. Only a hero without a net has lost by that.
TEST_F(OtherBallista, IsNotBeatenByAHeroWhoDiesOfTheSameTouch) {
  RuleMan::singleton()->addActiveRule(player.bed->content.find<RuleDefinition>("Rule_NoNet"));
  EXPECT_FALSE(isBeatenWithTheLastHealth());
}
TEST_F(OtherBallista, IsBeatenByAHeroWhoLivesOnWithoutHealth) {
  EXPECT_TRUE(isBeatenWithTheLastHealth());
}

TEST(EndlessRun, GoesOnAfterItsLastBoss) {
  Player player(Player::OnBoard{
      .node = "UnderTheBallista", .world = 2, .relics = {E_Relic::Update4_Encore_Bonus}});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.defeatMonsters();
  EXPECT_TRUE(player.reaches<StateFinale>());
}

// By what lies on it, when the shot is over.
TEST_F(OtherBallista, FallsBetweenTheRoundsAsWell) {
  BoardActor* hero = ObjectMan::getHeroActor();
  BuffMan::applyBuff(GameParams::getBuffDefinition("General_Poisoned"), "", hero, hero,
                     boss->boardActor(), 0, 5);
  boss->setHealth(1);
  Game& game = *player.bed->engine->findAll<Game>().front();
  game.removeBall();
  game.fireBall({-57, 18, 0}, {0, -10, 0});
  ASSERT_TRUE(player.wait([this] { return boss->health() == 0; }));
  // Wherever the hero has been, he takes his bow in the middle of an empty stage.
  EXPECT_TRUE(player.wait([] {
    engine::SceneObject& hero = ObjectMan::getHeroModel()->object();
    return hero.isActiveInScene() && std::abs(hero.worldPosition().x) < 1 &&
           hero.worldPosition().y < 12 && hero.findPath("Puppet")->position().y > -1;
  }));
  for (const BoardActor* peg : pegs) EXPECT_FALSE(peg->object().isActiveInScene());
  const auto* body = ObjectMan::getHeroModel()->object().getInChildren<engine::Drawable>();
  EXPECT_EQ(body->sortingLayer(), "hero") << "or the light would miss him";
  EXPECT_FALSE(player.bed->engine->findRoot("Trajectory")->isActive()) << "nobody aims any more";
  for (const auto* animator : player.bed->engine->findAll<engine::Animator>()) {
    if (animator->object().name() == "TopTabs") {
      EXPECT_FALSE(animator->getBool("OnScreen"));
    }
  }
  EXPECT_TRUE(player.reaches<StateDemoEndFlow>());
}
