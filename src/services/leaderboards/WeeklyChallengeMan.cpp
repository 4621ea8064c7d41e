#include "services/leaderboards/WeeklyChallengeMan.h"

#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "run/definitions/GameParams.h"
#include "run/profile/RunParameters.h"

namespace N_game {
namespace {

using namespace std::chrono;

constexpr sys_time<hours> startDate = sys_days(June / 21 / 2020) + hours(7);

}  // namespace

std::vector<const RunParameters*> WeeklyChallengeMan::_weeklyChallengeRunParams;

void WeeklyChallengeMan::init(std::vector<const RunParameters*> parameters) {
  _weeklyChallengeRunParams = std::move(parameters);
}

int WeeklyChallengeMan::getCurrentWeeklyCount() {
  if (GameParams::useDailyWeeklyCountOverride()) return GameParams::testDailyWeeklyCount();
  const auto passed = engine::services().clock.utcNow() - startDate;
  return std::max(0, static_cast<int>(duration_cast<days>(passed).count())) / 7;
}

WeeklyChallengeMan::E_WeeklyChallengeType WeeklyChallengeMan::getChallengeTypeFromCount(int count) {
  return count & 1 ? E_WeeklyChallengeType::Challenge : E_WeeklyChallengeType::Chaos;
}

const RunParameters* WeeklyChallengeMan::getCurrentRunParams() {
  if (const RunParameters* test = GameParams::testRunParams()) return test;
  return _weeklyChallengeRunParams[getCurrentWeeklyCount() % _weeklyChallengeRunParams.size()];
}

// An entry's own seed counts in the first pass through the list only.
std::uint64_t WeeklyChallengeMan::getWeeklySeed() {
  const int week = getCurrentWeeklyCount();
  const int own = getCurrentRunParams()->seedOverride;
  const bool isFirstPass = week < static_cast<int>(_weeklyChallengeRunParams.size());
  return static_cast<std::uint64_t>(static_cast<std::int64_t>(own && isFirstPass ? own : week));
}

double WeeklyChallengeMan::getSecondsToNextChallenge() {
  const auto next = startDate + days(7 * getCurrentWeeklyCount() + 7);
  return duration<double>(next - engine::services().clock.utcNow()).count();
}

}  // namespace N_game
