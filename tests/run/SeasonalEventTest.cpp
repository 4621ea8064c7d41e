#include <gmock/gmock.h>

#include "TestBed.h"
#include "run/profile/RunParameters.h"
#include "run/rules/SeasonalEventDefinition.h"

using namespace N_game;
using namespace std::chrono;

namespace {

struct Case {
  const char* name;
  int startMonth, startDay, endMonth, endDay;
  local_days today;
  bool isOpen;
};

class SeasonalWindows : public testing::TestWithParam<Case> {};

}  // namespace

TEST_P(SeasonalWindows, AreOpenFromTheirFirstDayToTheDayBeforeTheirEnd) {
  const Case& c = GetParam();
  SeasonalEventDefinition event;
  event.startMonth = c.startMonth;
  event.startDay = c.startDay;
  event.endMonth = c.endMonth;
  event.endDay = c.endDay;
  const engine::LocalTime noon = c.today + hours(12);
  EXPECT_EQ(event.windowAt(noon).contains(noon), c.isOpen) << c.name;
}

INSTANTIATE_TEST_SUITE_P(
    Calendar, SeasonalWindows,
    testing::Values(
        Case{"first day", 10, 1, 11, 1, local_days(October / 1 / 2026), true},
        Case{"day before", 10, 1, 11, 1, local_days(September / 30 / 2026), false},
        Case{"end day", 10, 1, 11, 1, local_days(November / 1 / 2026), false},
        Case{"across the year, before it", 12, 20, 1, 5, local_days(December / 25 / 2026), true},
        Case{"across the year, after it", 12, 20, 1, 5, local_days(January / 3 / 2027), true},
        Case{"across the year, over", 12, 20, 1, 5, local_days(January / 6 / 2027), false},
        Case{"a late day of a month before the end", 12, 20, 2, 10, local_days(January / 15 / 2027),
             true},
        Case{"same month ends a year later", 10, 1, 10, 31, local_days(December / 1 / 2026),
             true}));

// The puzzles take turns, and nobody should wait a year for the season's own.
TEST(Seasons, LastUntilEveryPuzzleHasComeOnce) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  const auto puzzles = std::ranges::count_if(
      content.all<RunParameters>(),
      [](const RunParameters* run) { return run->name().starts_with("Run_Daily_"); });
  for (const char* name : {"LanternWeek", "PaperSnow", "SpringCleaning"}) {
    const SeasonalWindow window =
        content.find<SeasonalEventDefinition>(name)->windowAt(local_days(October / 25 / 2026));
    EXPECT_GE(window.end - window.start, std::chrono::days(puzzles)) << name;
  }
}
