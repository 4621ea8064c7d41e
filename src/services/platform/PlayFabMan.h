#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "services/analytics/WebEvent.h"
#include "services/leaderboards/LeaderboardProvider.h"

namespace N_game {

// A service of the house's own for records, where a platform has none. It isn't open: whatever is
// asked is answered at once, and with no.
class PlayFabMan {
 public:
  // What it keeps of a player, each by the name of C_STAT_NAMES.
  ENGINE_MEMBER_ENUM(E_Stat, int, HighScore, HighScoreHeroType, RegularScore, RegularScoreDetails,
                     RegularDuration, RegularDurationDetails, RegularShots, RegularShotsDetails,
                     RegularScoreExtendedDetails, RegularDurationExtendedDetails,
                     RegularShotsExtendedDetails, WeeklyScore, WeeklyScoreDetails, WeeklyDuration,
                     WeeklyDurationDetails, WeeklyShots, WeeklyShotsDetails,
                     WeeklyScoreExtendedDetails, WeeklyDurationExtendedDetails,
                     WeeklyShotsExtendedDetails)
  static const std::array<std::string, 20> C_STAT_NAMES;

  struct Statistic {
    std::string name;
    int version = 0;
    int value = 0;
  };
  struct Player {
    std::string displayName;
    std::vector<Statistic> statistics;
  };
  struct Row {
    std::string playerId;
    int position = 0;  // from 0
    int value = 0;
    std::optional<Player> profile;
  };
  using E_Leaderboard = LeaderboardProvider::E_Leaderboard;
  using E_LeaderboardRunType = LeaderboardProvider::E_LeaderboardRunType;
  struct LoginResult {
    std::string playFabId;
  };
  using OnRequestComplete = std::function<void(bool success)>;
  using OnPublishComplete = std::function<void(bool success)>;
  using OnLeaderboardRetrieved = std::function<void(bool success, const std::vector<Row>& rows)>;

  // Takes events. None does until one is set.
  static inline std::function<void(const N_application::WebEvent&, const OnRequestComplete&)>
      takeEvent;

  static PlayFabMan& singleton();

  const std::string& playFabId() const { return _lastPlayFabId; }  // of the last login
  static bool verifyLogin() { return false; }                      // whether somebody is logged in
  void tryLogin(const std::string& /*titleId*/, const std::string& /*playerCustomId*/) {}
  void onLoginSuccess(const LoginResult& result);  // the player goes by the account's name
  void onLoginFailure();                           // is tried again in ten seconds

  void trySubmitPlayerName(const std::string&) {}
  void tryPostEvent(const N_application::WebEvent& event, const OnRequestComplete& callback);
  void tryPublishEndRunScore(const RunResults& results, const OnPublishComplete& callback);
  void tryGetTopLeaderboard(E_Leaderboard leaderboard, E_LeaderboardRunType runType, int count,
                            const OnLeaderboardRetrieved& callback);
  void tryGetSurroundingLeaderboard(E_Leaderboard leaderboard, E_LeaderboardRunType runType,
                                    int count, const OnLeaderboardRetrieved& callback);

  // The newest version counts; -1 when there is none.
  static int getStatValue(const std::vector<Statistic>& stats, E_Stat requestedStat);
  static const std::string& getLeaderboardStatName(E_Leaderboard leaderboard,
                                                   E_LeaderboardRunType runType);

 private:
  std::string _lastPlayFabId;
};

}  // namespace N_game
