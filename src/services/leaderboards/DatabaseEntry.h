#pragma once

#include <string>

#include "heroes/E_Hero.h"
#include "services/leaderboards/LeaderboardProvider.h"

namespace N_game {

// A finished run, as the records keep it.
struct DatabaseEntry {
  std::string handle;  // the name that is shown
  std::string email;   // tells the records apart
  int score = 0;
  int explicitIndex = 0;
  E_Hero heroType = E_Hero::EH_Warrior;
  bool isWarrior = false;
  bool isBanned = false;
  bool isLocalPlayer = false;
  bool isVictory = false;
  std::uint32_t duration = 0;  // milliseconds; of a won run
  std::uint32_t shotCount = 0;
  int armorIndex = 0;
  int weaponIndex = 0;
  int skill1Index = 0;
  int skill2Index = 0;
  int relicMask = 0;
  std::uint32_t extendedRelicMask = 0;
  std::int64_t timestamp = 0;  // UTC, 100 nanoseconds since the year 1
  bool wasPublished = false;
  bool wasSeedOverridden = false;
  LeaderboardProvider::E_LeaderboardRunType runType =
      LeaderboardProvider::E_LeaderboardRunType::Normal;
  int weeklyId = 0;
  int encoreRank = 0;

  bool operator==(const DatabaseEntry&) const = default;
};

}  // namespace N_game
