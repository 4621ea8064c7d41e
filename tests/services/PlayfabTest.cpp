#include "TestBed.h"
#include "services/leaderboards/PlayfabLeaderboardProvider.h"
#include "services/platform/ConsoleHelper.h"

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

// The name that a player goes by is asked for at once, then every 400 frames until it is known.
TEST(HouseRecords, AskAgainForAPlayersName) {
  ContentFolder folder;
  TestBed bed(folder.path());
  const int& frames = ConsoleHelper::framesUntilNextPlayFabNameSetAttempt;
  const auto update = [](int times) {
    for (int i = 0; i < times; ++i) ConsoleHelper::OnUpdate();
  };
  ConsoleHelper::HasSetPlayfabDisplayName = true;
  ConsoleHelper::OnActiveUserChanged();
  EXPECT_FALSE(ConsoleHelper::CanPublishLeaderboardEntries());
  update(1);
  EXPECT_EQ(frames, 400);
  update(399);
  EXPECT_EQ(frames, 1);
  update(1);
  EXPECT_EQ(frames, 400);

  ConsoleHelper::HasSetPlayfabDisplayName = true;
  update(2);
  EXPECT_LT(frames, 1);
  ConsoleHelper::HasSetPlayfabDisplayName = false;
  update(2);
  EXPECT_LT(frames, 1) << "it rests until it is begun again";
}
