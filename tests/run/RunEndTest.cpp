#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "run/profile/RunDetails.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

using namespace N_game;

TEST(RunEnd, AnEncoreRankIsCompletedOnlyByVictory) {
  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  Profile& profile = *Profile::singleton();
  constexpr int rank = 3;
  const auto endRun = [&](bool isVictory) {
    profile.startNewRun(RunDetails::createNormalRunDetails(
        E_Hero::EH_Rogue, 42, ApplicationStateMachine::singleton()->normalRunParameters(), false,
        false, rank));
    profile.finalizeRun(
        {{.score = 10, .heroType = E_Hero::EH_Rogue, .isVictory = isVictory, .encoreRank = rank}});
  };
  endRun(false);
  EXPECT_FALSE(profile.isFirstTimePlayingEncoreRank(static_cast<int>(E_Hero::EH_Rogue), rank));
  EXPECT_EQ(profile.getTotalEncoreRanksCompleted(), 0);
  endRun(true);
  EXPECT_EQ(profile.getTotalEncoreRanksCompleted(), 1);
}
