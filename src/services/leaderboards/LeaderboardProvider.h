#pragma once

#include <string>
#include <vector>

#include "engine/objects/Delegate.h"
#include "run/profile/E_RunType.h"

namespace N_game {

struct LeaderboardEntry;
struct LeaderboardSpecifier;
struct RunResults;

// Leaderboards on the platform's service. Answers come late, or never.
class LeaderboardProvider {
 public:
  ENGINE_MEMBER_ENUM(E_Leaderboard, int, Score, Duration, ShotCount, COUNT)
  ENGINE_MEMBER_ENUM(E_LeaderboardScope, int, Global, Local, COUNT)
  ENGINE_MEMBER_ENUM(E_LeaderboardFocus, int, TopTen, MyBest, COUNT, Indeterminate)
  ENGINE_MEMBER_ENUM(E_LeaderboardRunType, int, INVALID = -1, Normal, Chaos, Challenge, COUNT)

  // Whether all went well, and the timestamp of the run.
  using RunResultsPublishedDelegate = engine::Delegate<bool, std::int64_t>;
  using LeaderboardRetrievedDelegate =
      engine::Delegate<bool, const LeaderboardSpecifier&, const std::vector<LeaderboardEntry>&>;

  virtual ~LeaderboardProvider() = default;

  virtual void tryPublishRunResults(const RunResults& results,
                                    RunResultsPublishedDelegate callback) = 0;
  virtual void tryRetrieveLeaderboard(const LeaderboardSpecifier& specifier, int count,
                                      LeaderboardRetrievedDelegate callback) = 0;
  virtual std::string getLocalPlayerId() const = 0;

  static LeaderboardProvider& singleton();

  static E_LeaderboardRunType getLeaderboardRunType(E_RunType runType);
  // By the week that the profile started last.
  static E_LeaderboardRunType getWeeklyLeaderboardRunTypeByLastStartedID();
};

// One list of many.
struct LeaderboardSpecifier {
  LeaderboardProvider::E_Leaderboard scoreFilter = LeaderboardProvider::E_Leaderboard::Score;
  LeaderboardProvider::E_LeaderboardScope scopeFilter =
      LeaderboardProvider::E_LeaderboardScope::Global;
  LeaderboardProvider::E_LeaderboardFocus rankFocusFilter =
      LeaderboardProvider::E_LeaderboardFocus::TopTen;
  LeaderboardProvider::E_LeaderboardRunType runTypeFilter =
      LeaderboardProvider::E_LeaderboardRunType::Normal;

  bool operator==(const LeaderboardSpecifier&) const = default;
};

// A row of it.
struct LeaderboardEntry {
  std::string DisplayName;  // typed by somebody: to be shown as plain text
  std::string UniqueId;
  std::uint32_t Rank = 0;   // from 1; 0 shows none
  std::uint32_t Value = 0;  // the score, the milliseconds or the shots
  std::uint32_t Data = 0;   // what LeaderboardDetails reads
  std::uint32_t ExtendedData = 0;
};

// What a run has to publish.
struct RunResults {
  LeaderboardProvider::E_LeaderboardRunType runType =
      LeaderboardProvider::E_LeaderboardRunType::Normal;
  bool isWin = false;  // a lost run has a score only
  std::uint32_t finalScore = 0;
  std::uint32_t duration = 0;  // milliseconds
  std::uint32_t shotCount = 0;
  std::uint64_t runDetails = 0;
  std::int64_t timestamp = 0;  // tells the runs apart
};

}  // namespace N_game
