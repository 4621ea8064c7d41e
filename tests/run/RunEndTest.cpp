#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/RunSnapshot.h"
#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "run/profile/RunDetails.h"
#include "save/DuskbannerStorage.h"
#include "services/leaderboards/PlayerInfoDatabase.h"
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

// From the hero select one can still turn back to it.
TEST(RunEnd, ARunGivenUpIsRecordedOnceAnotherIsStoredInItsPlace) {
  Player player(Player::OnBoard{.node = "Meadow", .hero = E_Hero::EH_Rogue});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  Profile& profile = *Profile::singleton();
  const auto scores = [] {
    std::vector<int> all;
    for (const auto& run : PlayerInfoDatabase::singleton()->dbFile().getTopTenList(
             LeaderboardProvider::E_Leaderboard::Score,
             LeaderboardProvider::E_LeaderboardRunType::Normal)) {
      all.push_back(run.score);
    }
    return all;
  };
  profile.modifyLoot(500);
  DuskbannerStorage::saveGame(profile.getProfileSlot());
  const auto stored = takeSnapshotOfStoredRun();
  ASSERT_TRUE(stored);
  EXPECT_EQ(stored->heroType, E_Hero::EH_Rogue);
  profile.giveUpStoredRun(*stored);
  EXPECT_THAT(scores(), testing::IsEmpty());
  DuskbannerStorage::saveGame(profile.getProfileSlot());
  player.bed->frames(2);
  EXPECT_THAT(scores(), testing::ElementsAre(500));
}
