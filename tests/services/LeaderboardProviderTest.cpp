#include "app/events/GameEventDispatcher.h"
#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "services/ScriptedLeaderboards.h"
#include "services/leaderboards/GPGLeaderboardProvider.h"
#include "services/leaderboards/PlayerInfoDatabase.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;
using Board = LeaderboardProvider::E_Leaderboard;
using Focus = LeaderboardProvider::E_LeaderboardFocus;
using RunType = LeaderboardProvider::E_LeaderboardRunType;

namespace {

class GamesServiceBoards : public testing::Test, public engine::Living {
 protected:
  void publish(std::int64_t timestamp, bool isWin) {
    provider.tryPublishRunResults(
        {.runType = RunType::Chaos,
         .isWin = isWin,
         .finalScore = 500,
         .duration = 61'999,
         .shotCount = 40,
         .runDetails = 77,
         .timestamp = timestamp},
        LeaderboardProvider::RunResultsPublishedDelegate::to<&GamesServiceBoards::onPublished>(
            this));
  }
  void onPublished(bool success, std::int64_t timestamp) {
    diary.push_back((success ? "published " : "failed ") + std::to_string(timestamp));
  }

  void load(Board board, Focus focus = Focus::TopTen) {
    provider.tryRetrieveLeaderboard(
        {.scoreFilter = board, .rankFocusFilter = focus}, 10,
        LeaderboardProvider::LeaderboardRetrievedDelegate::to<&GamesServiceBoards::onLoaded>(this));
  }
  void onLoaded(bool, const LeaderboardSpecifier& specifier,
                const std::vector<LeaderboardEntry>& loaded) {
    diary.push_back("loaded " + engine::enumName(specifier.scoreFilter));
    rows = loaded;
  }

  ScriptedLeaderboards service;
  GPGLeaderboardProvider provider;
  std::vector<std::string> diary;
  std::vector<LeaderboardEntry> rows;
};

}  // namespace

TEST_F(GamesServiceBoards, AVictoryBringsScoreTimeAndShotsOneAfterTheOther) {
  publish(1, true);
  EXPECT_THAT(service.reported(), ElementsAre("chaos_score 500"));
  EXPECT_EQ(service.reports[0].metadata, "77");
  service.reports[0].answer(true);
  service.reports[1].answer(true);
  EXPECT_THAT(diary, IsEmpty());
  service.reports[2].answer(true);
  EXPECT_THAT(service.reported(),
              ElementsAre("chaos_score 500", "chaos_duration 61", "chaos_shots 40"));
  publish(2, false);
  service.reports[3].answer(true);
  EXPECT_THAT(diary, ElementsAre("published 1", "published 2"));
  EXPECT_EQ(service.reports.size(), 4u) << "a lost run has a score only";
}

TEST_F(GamesServiceBoards, AFailedReportIsTakenUpAgainWhereItFailed) {
  publish(1, true);
  service.reports[0].answer(true);
  service.reports[1].answer(false);
  EXPECT_THAT(diary, ElementsAre("failed 1"));
  publish(2, false);
  EXPECT_EQ(service.reported().back(), "chaos_duration 61") << "the run begun before comes first";
}

// The same report goes out again when its answer is late. Then both are answered.
TEST_F(GamesServiceBoards, AnAnswerCountsForItsOwnReportOnly) {
  publish(1, true);
  publish(1, true);
  service.reports[0].answer(true);
  service.reports[1].answer(true);
  service.reports[1].answer(false);
  EXPECT_THAT(service.reported(),
              ElementsAre("chaos_score 500", "chaos_score 500", "chaos_duration 61"));
  EXPECT_THAT(diary, IsEmpty());
}

TEST_F(GamesServiceBoards, RowsBringNamesAndDetailsHoweverOddTheyAre) {
  load(Board::Duration, Focus::MyBest);
  EXPECT_EQ(service.loads[0].start, GamesLeaderboards::Start::PlayerCentered);
  service.loads[0].answer({true,
                           "normal_duration",
                           {{"a", 3, 61, "4294967298"},
                            {"b", -1, std::int64_t{1} << 60, "12 apples"},
                            {"c", 5, 70, ""}}});
  service.userLoads[0]({{"a", "<b>Zo\u00eb\u2603</b>"}, {"b", " \u2603"}, {"someone else", "Eve"}});
  ASSERT_EQ(rows.size(), 3u);
  EXPECT_EQ(rows[0].DisplayName, "<b>Zo\u00eb</b>");
  EXPECT_EQ(rows[0].Value, 61'000u);
  EXPECT_EQ(rows[0].Data, 2u);
  EXPECT_EQ(rows[0].ExtendedData, 1u);
  EXPECT_EQ(rows[1].DisplayName, ".");
  EXPECT_EQ(rows[1].Rank, 0u);
  EXPECT_EQ(rows[1].Value, ~0u);
  EXPECT_EQ(rows[1].Data, 0u);
  EXPECT_EQ(rows[2].DisplayName, ".");
}

TEST_F(GamesServiceBoards, LateRowsNeverStandUnderANewHeading) {
  load(Board::Score);
  service.loads[0].answer({true, "normal_score", {{"a", 1, 900, ""}}});
  load(Board::ShotCount);
  service.userLoads[0]({{"a", "Ann"}});
  service.loads[0].answer({true, "normal_score", {{"a", 1, 900, ""}}});
  service.loads[1].answer({true, "normal_score", {{"a", 1, 900, ""}}});
  EXPECT_THAT(diary, IsEmpty());
  service.loads[1].answer({true, "normal_shots", {{"b", 1, 30, ""}}});
  service.userLoads.back()({{"b", "Bo"}});
  service.userLoads.back()({{"b", "Bo"}});
  EXPECT_THAT(diary, ElementsAre("loaded ShotCount"));
  EXPECT_EQ(rows[0].DisplayName, "Bo");
}

// The whole way from the end of a run, with the network down at first.
TEST(Publishing, GoesOnUntilARunHasArrived) {
  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  const auto seconds = [&](float time) { player.bed->frames(static_cast<int>(time * 60) + 2); };
  const auto endRun = [&](const char* name) {
    const std::int64_t now = engine::ticksSinceYearOne(player.bed->clock.utcNow());
    PlayerInfoSnapshot run{{.handle = name, .email = name, .score = 9}};
    run.timestamp = now - (run.handle == "older" ? 2 : 1);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, run);
  };
  endRun("older");
  endRun("newer");
  const auto isPublished = [](const char* name) {
    return PlayerInfoDatabase::singleton()->dbFile().entries.find(name)->wasPublished;
  };
  seconds(20);

  ScriptedLeaderboards service;
  seconds(0.1f);
  ASSERT_EQ(service.reports.size(), 1u);
  seconds(9.5f);
  EXPECT_EQ(service.reports.size(), 1u);
  seconds(0.5f);
  ASSERT_EQ(service.reports.size(), 2u) << "nobody has answered for ten seconds";
  service.reports[1].answer(false);
  seconds(4.5f);
  EXPECT_EQ(service.reports.size(), 2u);
  seconds(1);
  ASSERT_EQ(service.reports.size(), 3u);
  service.reports[2].answer(true);
  EXPECT_TRUE(isPublished("older"));
  EXPECT_FALSE(isPublished("newer"));
  seconds(5);
  service.reports[3].answer(true);
  EXPECT_TRUE(isPublished("newer"));
  seconds(60);
  EXPECT_EQ(service.reports.size(), 4u);
}
