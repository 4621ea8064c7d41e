/*
 * Keeps one record per email and draws lists, totals and the next run to publish from them. A run
 * of this device and the records of another both pass through submitEntry, so the same rules on
 * better scores and bans hold for them. Bans and publishing set flags and remove nothing: a banned
 * record keeps its place in the table, is left out of lists and sums, and hands its ban on when
 * another table merges it.
 */
#include "services/leaderboards/DatabaseFile.h"

#include <algorithm>

#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

namespace N_game {
namespace {

constexpr std::size_t topCount = 10;
// Comes to 6,048,000,000,000 ticks of 100 nanoseconds. That is too much for 32 bits, so the first
// factor is already a 64-bit one.
constexpr std::int64_t ticksToPublish = std::int64_t{7} * 24 * 60 * 60 * 10'000'000;

DatabaseEntry recordOf(const PlayerInfoSnapshot& snapshot) {
  DatabaseEntry record = snapshot;
  // A run that should skip publishing is stored as if it were published, which makes
  // getRecentUnpublishedEntry pass over it.
  record.wasPublished |= snapshot.shouldSkipPublish;
  return record;
}

using Board = LeaderboardProvider::E_Leaderboard;
using RunType = LeaderboardProvider::E_LeaderboardRunType;

bool isListed(const DatabaseEntry& run, Board board, RunType runType) {
  if (run.isBanned || run.runType != runType) return false;
  if (runType != RunType::Normal && run.weeklyId != WeeklyChallengeMan::getCurrentWeeklyCount()) {
    return false;
  }
  // A score of 0 is no entry on the score board. The other two boards ask for a victory, and a
  // board of any other kind stays empty.
  if (board == Board::Score) return run.score > 0;
  return run.isVictory && (board == Board::Duration || board == Board::ShotCount);
}

bool isBetter(const DatabaseEntry& one, const DatabaseEntry& other, Board board) {
  if (board == Board::Score) return one.score > other.score;
  if (board == Board::Duration) return one.duration < other.duration;
  // Needs no check for the shot count, since isListed lets no run through for further boards.
  return one.shotCount < other.shotCount;
}

}  // namespace

void DatabaseFile::submitEntry(const PlayerInfoSnapshot& snapshot) {
  // Has to be asked before the next line, which creates the record if it is missing. Without it a
  // first run with score 0 would be lost, as 0 doesn't beat the 0 of a fresh record.
  const bool isNew = !entries.contains(snapshot.email);
  DatabaseEntry& record = entries[snapshot.email];
  // Taken before the record may be replaced. Someone banned at 500 who comes back with 900 gets
  // the 900 and stays banned.
  const bool isBanned = record.isBanned || snapshot.isBanned;  // once and for all
  if (isNew || record.score < snapshot.score) record = recordOf(snapshot);
  record.isBanned = isBanned;
  // Remembers what the table now holds, not what came in: after a weaker run this is the older,
  // better one.
  _lastSubmittedEntry = record;

  if (!record.isLocalPlayer) return;
  if (!_localPlayerKey.empty()) {
    engine::log().warning("Discovered multiple entries for local player!");
  }
  _localPlayerKey = snapshot.email;
}

std::size_t DatabaseFile::mergeNewFile(const DatabaseFile& other, std::size_t mostNew) {
  const std::size_t before = entries.size();
  for (const auto& [key, theirs] : other.entries) {
    // The limit concerns unknown keys alone. With 10 records and a limit of 2, the third unknown
    // one is skipped, while known ones further on can still improve.
    if (entries.size() - before >= mostNew && !entries.contains(key)) continue;
    // Time, shots and victory aren't carried over and keep their defaults.
    PlayerInfoSnapshot snapshot;
    snapshot.email = key;
    snapshot.handle = theirs.handle;
    snapshot.score = theirs.score;
    snapshot.explicitIndex = theirs.explicitIndex;
    snapshot.heroType = theirs.heroType;
    snapshot.isWarrior = theirs.isWarrior;
    snapshot.isBanned = theirs.isBanned;
    snapshot.isLocalPlayer = theirs.isLocalPlayer;
    submitEntry(snapshot);
  }
  return entries.size() - before;
}

std::vector<DatabaseEntry> DatabaseFile::getTopTenList(E_Leaderboard board,
                                                       E_LeaderboardRunType runType) const {
  std::vector<DatabaseEntry> runs;
  for (const auto& [key, run] : entries) {
    if (isListed(run, board, runType)) runs.push_back(run);
  }
  // A stable sort is needed to keep runs of equal worth in table order.
  std::ranges::stable_sort(runs, [&](const DatabaseEntry& one, const DatabaseEntry& other) {
    return isBetter(one, other, board);
  });
  if (runs.size() > topCount) runs.resize(topCount);
  return runs;
}

const DatabaseEntry* DatabaseFile::getRecentUnpublishedEntry() const {
  const std::int64_t now = engine::ticksSinceYearOne(engine::services().clock.utcNow());
  // Gives the first match in table order, not the newest run. The pointer leads into the table, so
  // it is good only as long as that record stays in place.
  for (const auto& [key, run] : entries) {
    const bool isRecent = run.timestamp > now - ticksToPublish;
    if (isRecent && !run.wasPublished && !run.wasSeedOverridden) return &run;
  }
  return nullptr;
}

void DatabaseFile::markEntryAsPublished(std::int64_t timestamp) {
  // Goes by time alone, so all records with this timestamp are marked; those marked earlier stay
  // so.
  for (auto& [key, run] : entries) run.wasPublished |= run.timestamp == timestamp;
}

void DatabaseFile::banEntry(const DatabaseEntry& entry) {
  const std::string handle = entry.handle;  // the given one may stand among those that change
  for (auto& [key, run] : entries) run.isBanned |= run.handle == handle;
}

// Adds up in 64 bits, as the sum of many int scores may exceed one int. Banned runs count for
// nothing.
template <class Condition>
std::int64_t DatabaseFile::scoreOf(Condition condition) const {
  std::int64_t sum = 0;
  for (const auto& [key, run] : entries) {
    if (!run.isBanned && condition(run)) sum += run.score;
  }
  return sum;
}

std::int64_t DatabaseFile::getTotalScore() const {
  return scoreOf([](const DatabaseEntry&) { return true; });
}

std::int64_t DatabaseFile::getCharacterTotalScore(E_Hero hero) const {
  return scoreOf([&](const DatabaseEntry& run) { return run.heroType == hero; });
}

std::size_t DatabaseFile::receive(const std::string& receiver, const DatabaseFile& news,
                                  std::size_t mostNew) {
  // Merges before logging, so that the second table in the log shows the result.
  const std::size_t added = mergeNewFile(news, mostNew);
  engine::log().info(receiver + " received new player db file!\n" + news.ToString() +
                     "\n merges to -->\n\n" + ToString());
  return added;
}

std::string DatabaseFile::ToString() const {
  std::string text = std::to_string(entries.size()) + " records";
  for (const auto& [key, run] : entries) {
    text += "\n" + key + ", " + run.handle + ", " + engine::enumName(run.heroType) + ", " +
            engine::enumName(run.runType) + (run.isVictory ? ", won" : ", lost");
    // Widening the values to one type lets a single loop write them, the 64-bit timestamp
    // included.
    for (std::int64_t value :
         {std::int64_t{run.score}, std::int64_t{run.duration}, std::int64_t{run.shotCount},
          std::int64_t{run.weeklyId}, std::int64_t{run.encoreRank}, run.timestamp}) {
      text += ", " + std::to_string(value);
    }
    if (run.wasPublished) text += ", published";
    if (run.isBanned) text += ", banned";
  }
  return text;
}

}  // namespace N_game
