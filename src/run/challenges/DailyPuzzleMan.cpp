#include "run/challenges/DailyPuzzleMan.h"

#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "run/challenges/RunSchedule.h"
#include "run/definitions/GameParams.h"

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
  return entryOf(_active, getCurrentDailyCount());
}

const MapGenerationParameters* DailyPuzzleMan::getMapParamsForID(int id) {
  const RunParameters* entry = entryOf(_active, id);
  return entry ? entry->mapGenParams : nullptr;
}

std::uint64_t DailyPuzzleMan::getDailySeed() {
  return seedOf(*getCurrentRunParams(), getCurrentDailyCount(), _active.size());
}

double DailyPuzzleMan::getSecondsToNextChallenge() {
  const engine::LocalTime now = engine::services().clock.localNow();
  return duration<double>(floor<days>(now) + days(1) - now).count();
}

}  // namespace N_game
