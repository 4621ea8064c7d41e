#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "engine/text/TextRenderer.h"
#include "play/Player.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunParameters.h"
#include "save/Meta.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

using namespace N_game;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

Profile& profile() { return *Profile::singleton(); }

// A player who knows the game, in front of its kinds of run.
class RunTypes : public testing::Test {
 protected:
  RunTypes() {
    EXPECT_TRUE(player.wait([&] { return player.selected(); }));
    profile().DEBUG_skipAllTutorials();
  }

  void knowsAllModes() {
    profile().setDailyUnlockPromptAlreadyViewed();
    profile().setWeeklyUnockPromptAlreadyViewed();
    profile().setEncoreModeUnlockPromptAlreadyViewed();
  }

  std::string text(const char* parent, const char* name) const {
    for (auto* one : player.bed->engine->findAll<engine::TextRenderer>()) {
      if (one->object().name() == name && one->object().parent()->name() == parent) {
        return one->text();
      }
    }
    return "";
  }

  // The first words of each bill that is put up, until there is no other.
  std::vector<std::string> news() {
    std::vector<std::string> all;
    for (int calm = 0; calm < 480; ++calm) {
      if (Player::hasNews()) {
        calm = 0;
        player.bed->frames(60);
        const std::string bill = text("Bill", "Text");
        const std::size_t start = bill.find('>', bill.find("<c=")) + 1;
        all.push_back(bill.substr(start, bill.find("</c>") - start));
        player.tap(engine::Key::Space);
        player.bed->frames(60);
      }
      player.bed->frames();
    }
    return all;
  }

  Player player;
};

TEST_F(RunTypes, TellOfAllThatIsNewOneAfterTheOther) {
  profile().unlockRandomPotions();
  profile().unlockRelic(E_Relic::QuickShot);
  Meta::singleton()->updateTopScore(profile().getProfileSlot(), 32000);
  ASSERT_TRUE(player.choose("Play"));
  EXPECT_THAT(news(), ElementsAre("The daily puzzle is open", "The weekly challenge is open",
                                  "Encore!", HasSubstr("Bedsprings"), HasSubstr("Loose Corks")));
  EXPECT_EQ(profile().getRelicUnlockState(E_Relic::Update1_02), E_RelicState::Unlocked);
  EXPECT_EQ(profile().getRelicUnlockState(E_Relic::Update1_03), E_RelicState::Locked);
  EXPECT_EQ(text("Second", "Needs"), "") << "it would look out from behind the relic";
  EXPECT_EQ(text("Third", "Needs"), "45,000");
}

// Each reward takes six.
TEST_F(RunTypes, PuzzlePiecesFallIntoPlaceAndEarnRewards) {
  knowsAllModes();
  profile().addToPuzzlePieceTotal(13);
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  player.tap(engine::Key::Down);
  ASSERT_TRUE(player.wait([] { return Control::actionSets().back() == "NoInput"; }));
  EXPECT_EQ(player.selected(), nullptr);
  EXPECT_THAT(news(), ElementsAre(HasSubstr("Seeing Double"), "A new rare extra"));
  EXPECT_EQ(Control::actionSets().back(), "Menu");
  EXPECT_TRUE(player.selected());
  EXPECT_EQ(profile().totalPuzzlePointsDisplayed(), 13);
  EXPECT_EQ(profile().getRelicUnlockState(E_Relic::Update1_05), E_RelicState::Unlocked);
  EXPECT_TRUE(profile().isBonusPropertyUnlocked("Extra_Unkind"));
}

// A prompt that came up now would go with the title, and whatever waits for its end would go on
// waiting.
TEST_F(RunTypes, WhoSetsOutAtOnceHearsOfRewardsNextTime) {
  knowsAllModes();
  profile().addToPuzzlePieceTotal(8);
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.choose("Daily"));
  EXPECT_THAT(news(), testing::IsEmpty());
  EXPECT_EQ(profile().totalPuzzlePointsDisplayed(), 0);
}

TEST_F(RunTypes, AfterTheLastRewardAllPointsAreTakenAtOnce) {
  knowsAllModes();
  profile().addToPuzzlePieceTotal(90);
  profile().addToDisplayedPuzzlePoints(80);
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  player.tap(engine::Key::Down);
  EXPECT_TRUE(player.wait([] { return profile().totalPuzzlePointsDisplayed() == 90; }));
  EXPECT_EQ(Control::actionSets().back(), "Menu");
}

TEST_F(RunTypes, ALockedOneSaysHowItOpensAndANewOneIsSeenOnce) {
  knowsAllModes();
  ASSERT_TRUE(player.choose("Play"));
  EXPECT_LT(profile().dailyLastViewedID(), 0);
  ASSERT_TRUE(player.choose("Weekly"));
  EXPECT_GT(profile().dailyLastViewedID(), 0) << "passed on the way";
  EXPECT_THAT(text("WeeklyPage", "Rules"), HasSubstr("first act"));
  player.bed->frames(120);
  EXPECT_TRUE(player.isIn<StateTitle>());
  EXPECT_TRUE(player.selected());
  EXPECT_LT(profile().weeklyLastViewedID(), 0);
}

TEST_F(RunTypes, TheWeeksRecordsOpenFromItsPage) {
  knowsAllModes();
  profile().unlockRandomPotions();
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  for (int entry = 0; entry < 2; ++entry) player.tap(engine::Key::Down);
  player.bed->frames(30);
  ASSERT_TRUE(player.pressOn("Records"));
  player.bed->frames(60);
  EXPECT_EQ(Control::actionSets().back(), "LeaderboardMenu");
}

// --- The weeks

using namespace std::chrono;

TEST(WeeklyChallenge, ChangesForEverybodyOnSundaysAtSeven) {
  Player player;
  const auto at = [&](engine::UtcTime moment) {
    player.bed->clock.local = engine::LocalTime(moment.time_since_epoch());
    return WeeklyChallengeMan::getCurrentWeeklyCount();
  };
  const sys_time<seconds> second = sys_days(June / 28 / 2020) + hours(7);
  EXPECT_EQ(at(sys_days(January / 1 / 2019)), 0);
  EXPECT_EQ(at(second - seconds(1)), 0);
  EXPECT_DOUBLE_EQ(WeeklyChallengeMan::getSecondsToNextChallenge(), 1);
  EXPECT_EQ(at(second), 1);
  EXPECT_DOUBLE_EQ(WeeklyChallengeMan::getSecondsToNextChallenge(), 7 * 24 * 60 * 60);
  EXPECT_EQ(WeeklyChallengeMan::getWeeklyCountFromDate(second + minutes(59)), 1);
}

TEST(WeeklyChallenge, GoesThroughItsListAgainWithOtherSeeds) {
  Player player;
  RunParameters own, plain;
  own.seedOverride = -5;
  TestDefinition week;
  week.useDailyWeeklyCountOverride = true;
  GameParams::init(&GameParams::definition(), &week);
  WeeklyChallengeMan::init({&own, &plain});
  const struct {
    int week;
    const RunParameters* run;
    std::uint64_t seed;
  } weeks[] = {
      {0, &own, std::uint64_t(-5)}, {1, &plain, 1}, {2, &own, 2}, {-1, &plain, std::uint64_t(-1)}};
  for (const auto& one : weeks) {
    week.testDailyWeeklyCount = one.week;
    EXPECT_EQ(WeeklyChallengeMan::getCurrentRunParams(), one.run) << one.week;
    EXPECT_EQ(WeeklyChallengeMan::getWeeklySeed(), one.seed) << one.week;
  }
  WeeklyChallengeMan::init({});
  EXPECT_EQ(WeeklyChallengeMan::getCurrentRunParams(), nullptr);
}

}  // namespace
