/*
 * Hands out the one provider and decides which board a run belongs to. The weekly boards follow
 * from a week's number alone, be it the current week or the one that the profile started last.
 */
#include "services/leaderboards/LeaderboardProvider.h"

#include "run/profile/Profile.h"
#include "services/leaderboards/GPGLeaderboardProvider.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

namespace N_game {
namespace {

LeaderboardProvider::E_LeaderboardRunType boardOfWeek(int week) {
  using enum LeaderboardProvider::E_LeaderboardRunType;
  const auto type = WeeklyChallengeMan::getChallengeTypeFromCount(week);
  return type == WeeklyChallengeMan::E_WeeklyChallengeType::Chaos ? Chaos : Challenge;
}

}  // namespace

LeaderboardProvider& LeaderboardProvider::singleton() {
  static GPGLeaderboardProvider provider;
  return provider;
}

LeaderboardProvider::E_LeaderboardRunType LeaderboardProvider::getLeaderboardRunType(
    E_RunType runType) {
  if (runType == E_RunType::Normal) return E_LeaderboardRunType::Normal;
  // Runs of other types have no board.
  if (runType != E_RunType::WeeklyChallenge) return E_LeaderboardRunType::INVALID;
  return boardOfWeek(WeeklyChallengeMan::getCurrentWeeklyCount());
}

LeaderboardProvider::E_LeaderboardRunType
LeaderboardProvider::getWeeklyLeaderboardRunTypeByLastStartedID() {
  // The week may have changed since that run began, and the current one could then name the other
  // board.
  return boardOfWeek(Profile::singleton()->weeklyLastStartedID());
}

}  // namespace N_game
