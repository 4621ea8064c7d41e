#include "run/challenges/DailyPuzzleMan.h"

#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "run/definitions/GameParams.h"
#include "run/profile/RunParameters.h"

namespace N_game {
namespace {

using namespace std::chrono;

constexpr local_days startDate = local_days(June / 23 / 2020);

}  // namespace

std::vector<const RunParameters*> DailyPuzzleMan::_active;
std::vector<const RunParameters*> DailyPuzzleMan::_notified;

void DailyPuzzleMan::init(std::vector<const RunParameters*> parameters,
                          std::vector<const RunParameters*> seasonalOverrideParameters,
                          bool useSeasonalOverride, bool scheduleNotificationFromSeasonalList) {
  _active = useSeasonalOverride ? seasonalOverrideParameters : parameters;
  _notified = scheduleNotificationFromSeasonalList ? seasonalOverrideParameters : parameters;
}

int DailyPuzzleMan::getCurrentDailyCount() {
  if (GameParams::useDailyWeeklyCountOverride()) return GameParams::testDailyWeeklyCount();
  const local_days today = floor<days>(engine::services().clock.localNow());
  return std::max(0, static_cast<int>((today - startDate).count()));
}

const RunParameters* DailyPuzzleMan::getCurrentRunParams() {
  if (const RunParameters* test = GameParams::testRunParams()) return test;
  return _active[getCurrentDailyCount() % _active.size()];
}

// An entry's own seed counts in the first pass through the list only.
std::uint64_t DailyPuzzleMan::getDailySeed() {
  const int day = getCurrentDailyCount();
  const int own = getCurrentRunParams()->seedOverride;
  const bool isFirstPass = day < static_cast<int>(_active.size());
  return static_cast<std::uint64_t>(static_cast<std::int64_t>(own && isFirstPass ? own : day));
}

double DailyPuzzleMan::getSecondsToNextChallenge() {
  const engine::LocalTime now = engine::services().clock.localNow();
  return duration<double>(floor<days>(now) + days(1) - now).count();
}

}  // namespace N_game
