#include "GameEventDiary.h"
#include "app/events/E_GameEvent.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"

using namespace N_game;

TEST(ExitRoomJitter, FreesAHeroThatRestsOnAPeg) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  GameEventDiary diary;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  const auto pegs = ObjectMan::getPegs();
  const auto resting = std::find_if(pegs.begin(), pegs.end(), [](const PegState* peg) {
    return peg->definitionId() == "Peg" && !peg->boardActor()->physics()->isKinematic();
  });
  ASSERT_NE(resting, pegs.end());
  (*resting)->getStat(Stat::E_Type::MaxHealth)->setBaseValue(9999);  // others soon give way
  (*resting)->setHealth(9999);
  const engine::Vec3 peg = (*resting)->object().worldPosition();
  Game::singleton()->fireBall(peg + engine::Vec3(0, 5, 0), {});
  EXPECT_TRUE(player.wait([] { return Profile::singleton()->getCurrentRoundIndex() == 2; }));
  EXPECT_THAT(diary.take(), testing::Contains("HeroStuckBoostTriggered"));
}

TEST(ExitRoomJitter, FreesAHeroWhoIsWithinAColumn) {
  Player player(Player::OnBoard{.node = "Ruins", .scene = "board_ruins"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  const engine::Vec3 column(14, 62, 0);
  Game::singleton()->fireBall(column, {});
  player.bed->frames(60);
  const auto wayMade = [&] {
    return glm::distance(ObjectMan::getHeroBase()->object().worldPosition(), column);
  };
  EXPECT_LT(wayMade(), 1);
  player.bed->frames(9 * 60);
  EXPECT_GT(wayMade(), 5);
}

TEST(ExitRoomJitter, FreesAHeroWhoFallsOutOfATrapdoorIntoItAgain) {
  Player player(Player::OnBoard{.node = "UnderTheBallista", .scene = "board_boss_ballista"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  BoardActor& hero = *ObjectMan::getHeroActor();
  hero.modifyHealth({.amount = 1 - hero.hero()->health(), .target = &hero});  // slows the fall
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  Game::singleton()->fireBall({52, 70, 0}, {});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchCompleted);
  EXPECT_TRUE(player.wait([&] { return std::abs(hero.object().worldPosition().x - 52) > 6; }));
}

TEST(ExitRoomJitter, FreesAHeroWhomTwoBumpersTossToAndFro) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  for (PegState* peg : ObjectMan::getPegs()) peg->object().setActive(false);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  Game::singleton()->fireBall({-30, 60, 0}, {});
  EnginePhysicsObject& hero = *ObjectMan::getHeroBase()->physics();
  hero.setSpecificGravity(engine::Vec3(0));
  GameEventDiary diary;
  for (int second = 0; second < 30; ++second) {
    hero.setLinearVelocity(engine::Vec3(60, 10, 0) * (second % 2 ? -1.0f : 1.0f));
    player.bed->frames(60);
  }
  EXPECT_THAT(diary.take(), testing::Contains("HeroStuckBoostTriggered"));
}

// Between the wall, a small peg and a monster, none of which gives way to him.
TEST(ExitRoomJitter, FreesAHeroForWhomNoPegCounts) {
  Player player(Player::OnBoard{.node = "BehindTheCurtain", .scene = "board_boss_curtain"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  BoardActor& hero = *ObjectMan::getHeroActor();
  const BuffDefinition* hatDown = GameParams::getBuffDefinition("HatDown");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  BuffMan::applyBuff(hatDown, "HatDown", &hero, &hero, &hero, 0, 1);
  Game::singleton()->fireBall({56, 52, 0}, {});
  int seconds = 0;
  while (seconds < 30 && hero.object().worldPosition().y > 36) {
    player.bed->frames(60);
    ++seconds;
  }
  EXPECT_LT(seconds, 30);
}

TEST(ExitRoomJitter, CountsOnlyTheTimeThatThePlayGoesOn) {
  Player player(Player::OnBoard{.node = "Ruins", .scene = "board_ruins"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  Game::singleton()->fireBall({14, 62, 0}, {});  // within a column
  GameEventDiary diary;
  for (int hit = 0; hit < 60; ++hit) {
    SimulationTime::addTimeScaleModifier(SimulationTime::hitStop, 0);
    player.bed->frames(9);
    SimulationTime::removeTimeScaleModifier(SimulationTime::hitStop);
    player.bed->frames(1);
  }
  EXPECT_THAT(diary.take(), testing::Not(testing::Contains("HeroStuckBoostTriggered")));
  player.bed->frames(8 * 60);
  EXPECT_THAT(diary.take(), testing::Contains("HeroStuckBoostTriggered"));
}
