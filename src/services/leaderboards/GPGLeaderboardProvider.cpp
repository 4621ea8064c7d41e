/*
 * Publishes a run as three reports, one after another, and reads a board back in two steps, first
 * the scores and then the names of their owners. Answers arrive through callbacks, so both paths
 * check whether an answer still matters: publishing compares the report number with reportsDone,
 * reading compares the request with _pendingRequest. Progress is kept by timestamp in
 * _pendingRunResults, where a failed run stays until a later call takes it up again. Durations are
 * milliseconds here and whole seconds at the service.
 */
#include "services/leaderboards/GPGLeaderboardProvider.h"

#include <algorithm>
#include <charconv>
#include <limits>

#include "engine/text/Letters.h"
#include "services/platform/GPGHelper.h"

namespace N_game {
namespace {

using Board = LeaderboardProvider::E_Leaderboard;

constexpr std::uint32_t millisecondsPerSecond = 1000;

// As they are registered with the service, by run type and board.
constexpr const char* boardIds[][3] = {
    {"normal_score", "normal_duration", "normal_shots"},
    {"chaos_score", "chaos_duration", "chaos_shots"},
    {"challenge_score", "challenge_duration", "challenge_shots"}};

// The enum values serve directly as row and column, so their order has to match the table.
// Anything outside it falls back to the normal score board.
std::string idOf(LeaderboardProvider::E_LeaderboardRunType runType, Board board) {
  const int row = static_cast<int>(runType);
  const int column = static_cast<int>(board);
  const bool isThere = row >= 0 && row < std::ssize(boardIds) && column >= 0 && column < 3;
  return isThere ? boardIds[row][column] : boardIds[0][0];
}

// Others' names may hold anything. What the game has letters for is kept.
bool isInNames(char32_t letter) {
  static constexpr std::pair<char32_t, char32_t> ranges[] = {
      {0x20, 0x7E},       {0xA1, 0x52F},      {0x1100, 0x11FF},   {0x1D00, 0x1D7F},
      {0x1E00, 0x1EFF},   {0x2E80, 0x2EFF},   {0x2F00, 0x2FDF},   {0x2FF0, 0x31BF},
      {0x31F0, 0x31FF},   {0x3400, 0x4DBF},   {0x4E00, 0x9FFF},   {0xAC00, 0xD7AF},
      {0xF900, 0xFAFF},   {0x20000, 0x2A6DF}, {0x2A700, 0x2B73F}, {0x2B740, 0x2B81F},
      {0x2B820, 0x2CEAF}, {0x2F800, 0x2FA1F}};
  return std::ranges::any_of(
      ranges, [&](const auto& range) { return letter >= range.first && letter <= range.second; });
}

std::string shownName(const std::string& userName) {
  std::u32string letters = engine::readUtf8(userName);
  std::erase_if(letters, [](char32_t letter) { return !isInNames(letter); });
  // True for an empty name too. A name made only of U+1F600, which lies in none of the ranges,
  // loses its one letter and is shown as a dot.
  const bool isBlank = std::ranges::all_of(letters, engine::isBlank);
  return isBlank ? "." : engine::writeUtf8(letters);
}

// A plain cast would wrap: -1 would become 4294967295. Here it becomes 0, and what is too large
// becomes the largest value.
std::uint32_t inRange(std::int64_t number) {
  constexpr std::int64_t most = std::numeric_limits<std::uint32_t>::max();
  return static_cast<std::uint32_t>(std::clamp<std::int64_t>(number, 0, most));
}

std::uint64_t detailsIn(const std::string& metadata) {
  std::uint64_t details = 0;
  const char* end = metadata.data() + metadata.size();
  const auto [rest, error] = std::from_chars(metadata.data(), end, details);
  // The number has to fill the whole text. An empty text, "12a" and a number beyond 64 bits all
  // give 0.
  return error == std::errc() && rest == end ? details : 0;
}

LeaderboardEntry rowOf(const GamesLeaderboards::Score& score, Board board) {
  // Two 32-bit halves share one number: 4294967301 is 1 * 2^32 + 5, which gives 5 for Data and 1
  // for ExtendedData.
  const std::uint64_t details = detailsIn(score.metadata);
  LeaderboardEntry row{.DisplayName = ".",
                       .UniqueId = score.userId,
                       .Rank = inRange(score.rank),
                       .Value = inRange(score.value),
                       .Data = static_cast<std::uint32_t>(details),
                       .ExtendedData = static_cast<std::uint32_t>(details >> 32)};
  // Turns the published seconds back into milliseconds: a run of 83456 was sent as 83 and reads
  // 83000. The product is made in 64 bits, so that 5,000,000 seconds end at the upper limit
  // instead of wrapping.
  if (board == Board::Duration)
    row.Value = inRange(std::int64_t{row.Value} * millisecondsPerSecond);
  return row;
}

}  // namespace

std::string GPGLeaderboardProvider::getLocalPlayerId() const {
  const GamesLeaderboards* service = GamesLeaderboards::service;
  return service && GPGHelper::isSignedIn ? service->localUserId() : "LOCAL USER NOT SIGNED IN";
}

// --- Publishing

// A run that was published only in part is finished first, whichever run this call is about.
void GPGLeaderboardProvider::tryPublishRunResults(const RunResults& results,
                                                  RunResultsPublishedDelegate callback) {
  // A run that is already waiting keeps its progress and its first callback; trying it again
  // doesn't start over.
  _pendingRunResults.try_emplace(results.timestamp, PendingRunResult{results, callback});
  // A timestamp of 0 stands for no run in progress. If run A stopped after its first report and B
  // comes in, the second report of A goes out now, and B waits in the map.
  if (_publishInProgressRunResult == 0) _publishInProgressRunResult = results.timestamp;
  publishNextScore(_publishInProgressRunResult);
}

void GPGLeaderboardProvider::publishNextScore(std::int64_t timestamp) {
  // The run must be in the map, or at() throws.
  const PendingRunResult& pending = _pendingRunResults.at(timestamp);
  const RunResults& run = pending.results;
  const int report = pending.reportsDone;
  // Values and boards stand in the same order, so the count of finished reports picks both.
  const std::uint32_t values[] = {run.finalScore, run.duration / millisecondsPerSecond,
                                  run.shotCount};
  // Holds copies of the timestamp and the report number, since the answer may come long after this
  // call has returned and the map may have changed by then.
  const auto answer = [=, this](bool success) {
    onReportScoreFinished(timestamp, report, success);
  };
  // A missing service takes the same way as a failed report, so the caller hears of it and the run
  // stays waiting.
  if (!GamesLeaderboards::service) return answer(false);
  GamesLeaderboards::service->reportScore(values[report],
                                          idOf(run.runType, static_cast<Board>(report)),
                                          std::to_string(run.runDetails), answer);
}

// A report that was given up and sent again may be answered twice.
void GPGLeaderboardProvider::onReportScoreFinished(std::int64_t timestamp, int report,
                                                   bool success) {
  const auto found = _pendingRunResults.find(timestamp);
  // With report 0 sent twice, the first success raises reportsDone to 1, and the second answer,
  // still about 0, ends here. Otherwise it would count for a board that hasn't answered.
  if (found == _pendingRunResults.end() || found->second.reportsDone != report) return;
  PendingRunResult& pending = found->second;
  // Copied, because the erase below destroys the run that holds it.
  const RunResultsPublishedDelegate callback = pending.callback;
  if (success) {
    ++pending.reportsDone;
    if (!pending.isComplete()) return publishNextScore(timestamp);
    _pendingRunResults.erase(found);
    _publishInProgressRunResult = 0;
  }
  // Called after the bookkeeping, so that the callback may publish again. After a failure the run
  // and its reportsDone are unchanged, and the next attempt repeats just the report that failed.
  callback(success, timestamp);
}

// --- Reading

void GPGLeaderboardProvider::tryRetrieveLeaderboard(const LeaderboardSpecifier& specifier,
                                                    int count,
                                                    LeaderboardRetrievedDelegate callback) {
  using enum E_LeaderboardFocus;
  const E_LeaderboardFocus focus = specifier.rankFocusFilter;
  if (!GamesLeaderboards::service || (focus != MyBest && focus != TopTen)) return;
  // The pointer itself identifies the request: a newer one takes its place in _pendingRequest, and
  // late answers to the older one no longer match. A negative count becomes 0, as the cast would
  // turn it into a huge size.
  const Request request = std::make_shared<PendingRequest>(
      PendingRequest{specifier, static_cast<std::size_t>(std::max(0, count)), callback});
  // Set before the call, in case the service answers at once.
  _pendingRequest = request;
  GamesLeaderboards::service->loadScores(idOf(specifier.runTypeFilter, specifier.scoreFilter),
                                         focus == MyBest ? GamesLeaderboards::Start::PlayerCentered
                                                         : GamesLeaderboards::Start::TopScores,
                                         count, [=, this](const GamesLeaderboards::Scores& scores) {
                                           onScoresRetrievedComplete(request, scores);
                                         });
}

void GPGLeaderboardProvider::onScoresRetrievedComplete(const Request& request,
                                                       const GamesLeaderboards::Scores& answer) {
  if (request != _pendingRequest) return;
  if (!answer.isValid) return _pendingRequest.reset();
  const LeaderboardSpecifier& specifier = request->specifier;
  if (answer.boardId != idOf(specifier.runTypeFilter, specifier.scoreFilter)) return;
  std::vector<GamesLeaderboards::Score> scores = answer.scores;
  // The service may send more rows than were asked for.
  if (scores.size() > request->count) scores.resize(request->count);
  std::vector<std::string> ids;
  // Keeps the order of the scores, which lets onUsersLoaded pair both lists by index.
  for (const GamesLeaderboards::Score& score : scores) ids.push_back(score.userId);
  GamesLeaderboards::service->loadUsers(
      ids, [=, this](const std::vector<GamesLeaderboards::User>& users) {
        onUsersLoaded(request, scores, users);
      });
}

void GPGLeaderboardProvider::onUsersLoaded(const Request& request,
                                           const std::vector<GamesLeaderboards::Score>& scores,
                                           const std::vector<GamesLeaderboards::User>& users) {
  if (request != _pendingRequest) return;
  // Cleared before the callback runs, so that a new request made from there isn't wiped out
  // afterwards.
  _pendingRequest.reset();
  std::vector<LeaderboardEntry> rows;
  for (std::size_t i = 0; i < scores.size(); ++i) {
    rows.push_back(rowOf(scores[i], request->specifier.scoreFilter));
    // The list of users may be shorter or ordered differently. A row whose id doesn't match keeps
    // the dot from rowOf instead of getting another player's name.
    const bool isKnown = i < users.size() && users[i].id == scores[i].userId;
    if (isKnown) rows.back().DisplayName = shownName(users[i].userName);
  }
  request->callback(true, request->specifier, rows);
}

}  // namespace N_game
