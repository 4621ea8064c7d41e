#pragma once

#include "run/profile/E_RunType.h"

namespace N_game {

class LeaderboardProvider {
 public:
  ENGINE_MEMBER_ENUM(E_Leaderboard, int, Score, Duration, ShotCount, COUNT)
  ENGINE_MEMBER_ENUM(E_LeaderboardRunType, int, INVALID = -1, Normal, Chaos, Challenge, COUNT)

  static E_LeaderboardRunType getLeaderboardRunType(E_RunType runType);
  // By the week that the profile started last.
  static E_LeaderboardRunType getWeeklyLeaderboardRunTypeByLastStartedID();
};

}  // namespace N_game
