#pragma once

#include <limits>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {

// The records of finished runs. Their order is that of their first appearance; it decides between
// equals.
class DatabaseFile {
 public:
  using E_Leaderboard = LeaderboardProvider::E_Leaderboard;
  using E_LeaderboardRunType = LeaderboardProvider::E_LeaderboardRunType;

  engine::OrderedMap<std::string, DatabaseEntry> entries;  // by `email`

  // A better score takes the place of an older one under the same key.
  void submitEntry(const PlayerInfoSnapshot& snapshot);
  // Adds another device's records, at most `mostNew` of them new: only names, heroes and scores.
  // Returns how many were new.
  std::size_t mergeNewFile(const DatabaseFile& other,
                           std::size_t mostNew = std::numeric_limits<std::size_t>::max());
  // The same, and logs what `receiver` was sent.
  std::size_t receive(const std::string& receiver, const DatabaseFile& news,
                      std::size_t mostNew = std::numeric_limits<std::size_t>::max());

  // The best ten, the best first. A lost run has no time and no shots; of the weekly challenges
  // only this week's count.
  std::vector<DatabaseEntry> getTopTenList(E_Leaderboard board, E_LeaderboardRunType runType) const;

  const DatabaseEntry* getRecentUnpublishedEntry() const;  // of the last seven days; or none
  void markEntryAsPublished(std::int64_t timestamp);
  void banEntry(const DatabaseEntry& entry);  // all by the same handle

  std::int64_t getTotalScore() const;
  std::int64_t getCharacterTotalScore(E_Hero hero) const;
  const DatabaseEntry& lastSubmittedEntry() const { return _lastSubmittedEntry; }
  const std::string& localPlayerKey() const { return _localPlayerKey; }
  void restore(DatabaseEntry lastSubmittedEntry, std::string localPlayerKey) {
    _lastSubmittedEntry = std::move(lastSubmittedEntry);
    _localPlayerKey = std::move(localPlayerKey);
  }

  std::string ToString() const;  // for the log

 private:
  template <class Condition>
  std::int64_t scoreOf(Condition condition) const;

  DatabaseEntry _lastSubmittedEntry;
  std::string _localPlayerKey;  // empty without one
};

}  // namespace N_game
