/*
 * Presses a skill key before the hero is active and expects the press to be kept, not lost: the
 * ability follows within twenty frames.
 */
#include "GameEventDiary.h"
#include "app/flow/board/StatePlaying.h"
#include "heroes/HeroBase.h"
#include "play/Player.h"

using namespace N_game;
using testing::Contains;
using testing::Not;

// The hero isn't in play yet while the ballista lets go.
TEST(SkillKeys, MayBePressedAMomentTooEarly) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
  GameEventDiary diary;
  player.goOn();
  player.bed->frames(3);
  // If the hero were already active here, the early press would prove nothing.
  ASSERT_FALSE(ObjectMan::getHeroBase()->isActive());
  player.tap(engine::Key::Q);
  EXPECT_THAT(diary.take(), Not(Contains("AbilityUsed")));
  player.bed->frames(20);
  EXPECT_THAT(diary.take(), Contains("AbilityUsed"));
}
