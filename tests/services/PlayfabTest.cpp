#include "TestBed.h"
#include "services/leaderboards/PlayfabLeaderboardProvider.h"

using namespace N_game;
using Board = LeaderboardProvider::E_Leaderboard;
using RunType = LeaderboardProvider::E_LeaderboardRunType;

TEST(HouseRecords, TurnWhatIsRankedBackIntoTimesAndShots) {
  const PlayFabMan::Player ida{
      "Ida", {{"weeklyDurationDetails", 2, 20}, {"weeklyDurationDetails", 5, 50}}};
  constexpr int greatest = 2147483647;
  const std::vector<PlayFabMan::Row> rows{
      {"1", 0, greatest - 90, ida}, {"2", 1, 0, ida}, {"3", 2, 40, std::nullopt}};

  const LeaderboardSpecifier times{.scoreFilter = Board::Duration, .runTypeFilter = RunType::Chaos};
  const auto byTime = PlayfabLeaderboardProvider::entriesOf(rows, times);
  ASSERT_EQ(byTime.size(), 1u);  // nobody has won in no time, and who has no name isn't shown
  EXPECT_EQ(byTime[0].DisplayName, "Ida");
  EXPECT_EQ(byTime[0].Rank, 1u);
  EXPECT_EQ(byTime[0].Value, 90'000u);
  EXPECT_EQ(byTime[0].Data, 50u);
  EXPECT_EQ(byTime[0].ExtendedData, static_cast<std::uint32_t>(-1));

  const auto byScore = PlayfabLeaderboardProvider::entriesOf(rows, {});
  ASSERT_EQ(byScore.size(), 2u);
  EXPECT_EQ(byScore[1].Value, 0u);
  EXPECT_EQ(PlayFabMan::getLeaderboardStatName(Board::ShotCount, RunType::Normal), "regularShots");
}
