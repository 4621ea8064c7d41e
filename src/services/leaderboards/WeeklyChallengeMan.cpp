/*
 * Derives the week's number from the time since a fixed start, and from that number the
 * challenge's type, parameters and seed. An override in GameParams can replace the current number,
 * and with it all that is worked out from it.
 */
#include "services/leaderboards/WeeklyChallengeMan.h"

#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "run/challenges/RunSchedule.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

using namespace std::chrono;

// A Sunday, so that each span of 7 days ends on one, at the same hour.
constexpr sys_time<hours> startDate = sys_days(June / 21 / 2020) + hours(7);

int weekOf(engine::UtcTime moment) {
  // Whole days are counted first: 13 days and 23 hours give 13 / 7 = week 1, and an hour later it
  // is week 2. Moments before the start are held to week 0.
  return std::max(0, static_cast<int>(duration_cast<days>(moment - startDate).count())) / 7;
}

}  // namespace

std::vector<const RunParameters*> WeeklyChallengeMan::_weeklyChallengeRunParams;

void WeeklyChallengeMan::init(std::vector<const RunParameters*> parameters) {
  _weeklyChallengeRunParams = std::move(parameters);
}

int WeeklyChallengeMan::getCurrentWeeklyCount() {
  if (GameParams::useDailyWeeklyCountOverride()) return GameParams::testDailyWeeklyCount();
  return weekOf(engine::services().clock.utcNow());
}

WeeklyChallengeMan::E_WeeklyChallengeType WeeklyChallengeMan::getChallengeTypeFromCount(int count) {
  // Even weeks are Chaos and odd ones Challenge, beginning with Chaos in week 0.
  return count & 1 ? E_WeeklyChallengeType::Challenge : E_WeeklyChallengeType::Chaos;
}

const RunParameters* WeeklyChallengeMan::getCurrentRunParams() {
  if (const RunParameters* test = GameParams::testRunParams()) return test;
  return entryOf(_weeklyChallengeRunParams, getCurrentWeeklyCount());
}

const MapGenerationParameters* WeeklyChallengeMan::getMapParamsForID(int id) {
  const RunParameters* entry = entryOf(_weeklyChallengeRunParams, id);
  return entry ? entry->mapGenParams : nullptr;
}

std::uint64_t WeeklyChallengeMan::getWeeklySeed() {
  return seedOf(*getCurrentRunParams(), getCurrentWeeklyCount(), _weeklyChallengeRunParams.size());
}

int WeeklyChallengeMan::getWeeklyCountFromDate(engine::UtcTime date) {
  // Weeks change on the full hour, so that cutting off the minutes moves no date into another
  // week.
  return weekOf(floor<hours>(date));
}

double WeeklyChallengeMan::getSecondsToNextChallenge() {
  // The end of the current week: for week 3 it is 7 * 3 + 7 = 28 days after the start.
  const auto next = startDate + days(7 * getCurrentWeeklyCount() + 7);
  return duration<double>(next - engine::services().clock.utcNow()).count();
}

}  // namespace N_game
