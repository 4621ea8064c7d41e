#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "play/Player.h"

using namespace N_game;

// Spikes and cushion lie where the buttons stand while the hero aims.
TEST(SkillButton, MakesWayForTheFloorDuringAShot) {
  Player player(Player::OnBoard{.node = "Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto distance = [&](const char* skill) {
    return std::abs(player.bed->engine->findRoot(skill)->worldPosition().x);
  };
  for (const char* skill : {"FirstSkill", "SecondSkill"}) {
    const float atRest = distance(skill);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
    player.bed->frames(30);
    EXPECT_GT(distance(skill), atRest * 1.5f) << skill;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
    player.bed->frames(30);
    EXPECT_NEAR(distance(skill), atRest, 0.1f) << skill;
  }
}
