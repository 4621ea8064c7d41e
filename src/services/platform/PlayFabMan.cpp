#include "services/platform/PlayFabMan.h"

#include "run/profile/Profile.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/PlatformMan.h"

namespace N_game {

const std::array<std::string, 20> PlayFabMan::C_STAT_NAMES{"bestRunScore",
                                                           "bestRunHeroType",
                                                           "regularScore",
                                                           "regularScoreDetails",
                                                           "regularDuration",
                                                           "regularDurationDetails",
                                                           "regularShots",
                                                           "regularShotsDetails",
                                                           "regularScoreExtendedDetails",
                                                           "regularDurationExtendedDetails",
                                                           "regularShotsExtendedDetails",
                                                           "weeklyScore",
                                                           "weeklyScoreDetails",
                                                           "weeklyDuration",
                                                           "weeklyDurationDetails",
                                                           "weeklyShots",
                                                           "weeklyShotsDetails",
                                                           "weeklyScoreExtendedDetails",
                                                           "weeklyDurationExtendedDetails",
                                                           "weeklyShotsExtendedDetails"};

PlayFabMan& PlayFabMan::singleton() {
  static PlayFabMan service;
  return service;
}

void PlayFabMan::onLoginSuccess(const LoginResult& result) {
  _lastPlayFabId = result.playFabId;
  Profile& profile = *Profile::singleton();
  if (ConsoleHelper::PlatformSpecificProperties.MustUseActiveUserName) {
    return profile.updatePlayerDisplayName("", ConsoleHelper::ActiveIdAsLeaderboardName());
  }
  const std::string name = PlatformMan::singleton().getAccountDisplayName();
  profile.updatePlayerDisplayName(name, name);
}

void PlayFabMan::onLoginFailure() { ConsoleHelper::TrySetPlayfabNamePeriodically(true, 600); }

void PlayFabMan::tryPostEvent(const N_application::WebEvent& event,
                              const OnRequestComplete& callback) {
  if (!ConsoleHelper::HasSetPlayfabDisplayName) return callback(false);
  if (takeEvent) takeEvent(event, callback);
}
void PlayFabMan::tryPublishEndRunScore(const RunResults&, const OnPublishComplete& callback) {
  callback(false);
}
void PlayFabMan::tryGetTopLeaderboard(E_Leaderboard, E_LeaderboardRunType, int,
                                      const OnLeaderboardRetrieved& callback) {
  callback(false, {});
}
void PlayFabMan::tryGetSurroundingLeaderboard(E_Leaderboard, E_LeaderboardRunType, int,
                                              const OnLeaderboardRetrieved& callback) {
  callback(false, {});
}

int PlayFabMan::getStatValue(const std::vector<Statistic>& stats, E_Stat requestedStat) {
  int version = -1;
  int value = -1;
  for (const Statistic& stat : stats) {
    if (stat.name != C_STAT_NAMES.at(static_cast<std::size_t>(requestedStat))) continue;
    if (stat.version <= version) continue;
    version = stat.version;
    value = stat.value;
  }
  return std::max(value, -1);
}

const std::string& PlayFabMan::getLeaderboardStatName(E_Leaderboard leaderboard,
                                                      E_LeaderboardRunType runType) {
  const bool isNormal = runType == E_LeaderboardRunType::Normal;
  E_Stat stat = isNormal ? E_Stat::RegularScore : E_Stat::WeeklyScore;
  if (leaderboard == E_Leaderboard::Duration) {
    stat = isNormal ? E_Stat::RegularDuration : E_Stat::WeeklyDuration;
  } else if (leaderboard == E_Leaderboard::ShotCount) {
    stat = isNormal ? E_Stat::RegularShots : E_Stat::WeeklyShots;
  }
  return C_STAT_NAMES.at(static_cast<std::size_t>(stat));
}

}  // namespace N_game
