/*
 * Translates between the game's run values and a service that ranks the greatest number first.
 * Publishing turns times and shots around by taking them from the greatest signed 32-bit number,
 * and entriesOf turns them back for the lists. Both directions have to use the same constant and
 * the same units. The details of a run come from the statistics in each player's profile and not
 * from the row itself.
 */
#include "services/leaderboards/PlayfabLeaderboardProvider.h"

#include <limits>

namespace N_game {
namespace {

using Stat = PlayFabMan::E_Stat;

constexpr std::uint32_t greatest = std::numeric_limits<std::int32_t>::max();

struct DetailStats {
  Stat details, extendedDetails;
};

// Picks the two statistics that go with a list. The rows stand in the order of E_Leaderboard:
// score, duration, shots.
DetailStats detailsOf(const LeaderboardSpecifier& specifier) {
  static constexpr DetailStats regular[] = {
      {Stat::RegularScoreDetails, Stat::RegularScoreExtendedDetails},
      {Stat::RegularDurationDetails, Stat::RegularDurationExtendedDetails},
      {Stat::RegularShotsDetails, Stat::RegularShotsExtendedDetails}};
  static constexpr DetailStats weekly[] = {
      {Stat::WeeklyScoreDetails, Stat::WeeklyScoreExtendedDetails},
      {Stat::WeeklyDurationDetails, Stat::WeeklyDurationExtendedDetails},
      {Stat::WeeklyShotsDetails, Stat::WeeklyShotsExtendedDetails}};
  const int board = static_cast<int>(specifier.scoreFilter);
  const bool isNormal =
      specifier.runTypeFilter == LeaderboardProvider::E_LeaderboardRunType::Normal;
  // Chaos and Challenge share the weekly statistics.
  return isNormal ? regular[board] : weekly[board];
}

}  // namespace

void PlayfabLeaderboardProvider::tryPublishRunResults(const RunResults& results,
                                                      RunResultsPublishedDelegate callback) {
  RunResults ranked = results;
  // Kept in whole seconds: 90500 ms become 90, published as 2147483647 - 90 = 2147483557. A
  // shorter time thus gives a greater number. Even the longest duration, divided by 1000, stays
  // far below the constant, so that this can't wrap.
  ranked.duration = greatest - results.duration / 1000;
  ranked.shotCount = greatest - results.shotCount;
  PlayFabMan::singleton().tryPublishEndRunScore(
      ranked, [callback, time = results.timestamp](bool success) { callback(success, time); });
}

void PlayfabLeaderboardProvider::tryRetrieveLeaderboard(const LeaderboardSpecifier& specifier,
                                                        int count,
                                                        LeaderboardRetrievedDelegate callback) {
  // Captures copies, as the answer can come when the arguments are long gone. A failure is passed
  // on too, with whatever rows came along.
  const auto answer = [=](bool success, const std::vector<PlayFabMan::Row>& rows) {
    callback(success, specifier, entriesOf(rows, specifier));
  };
  PlayFabMan& service = PlayFabMan::singleton();
  // With a focus other than these two nothing is asked, and the callback isn't called.
  if (specifier.rankFocusFilter == E_LeaderboardFocus::TopTen) {
    service.tryGetTopLeaderboard(specifier.scoreFilter, specifier.runTypeFilter, count, answer);
  } else if (specifier.rankFocusFilter == E_LeaderboardFocus::MyBest) {
    service.tryGetSurroundingLeaderboard(specifier.scoreFilter, specifier.runTypeFilter, count,
                                         answer);
  }
}

std::vector<LeaderboardEntry> PlayfabLeaderboardProvider::entriesOf(
    const std::vector<PlayFabMan::Row>& rows, const LeaderboardSpecifier& specifier) {
  const bool isScore = specifier.scoreFilter == E_Leaderboard::Score;
  const DetailStats stats = detailsOf(specifier);
  std::vector<LeaderboardEntry> entries;
  for (const PlayFabMan::Row& row : rows) {
    // Rows left out here leave a gap in the ranks, since Rank comes from the row's position:
    // positions 0 and 2 become ranks 1 and 3.
    if (!row.profile || (!isScore && row.value == 0)) continue;  // 0: never won
    std::uint32_t value = isScore ? row.value : greatest - row.value;
    // 2147483557 has become 90 above and is now 90000 ms; the half second of a run of 90500 ms is
    // lost.
    if (specifier.scoreFilter == E_Leaderboard::Duration) value *= 1000;
    const std::vector<PlayFabMan::Statistic>& known = row.profile->statistics;
    entries.push_back(
        {.DisplayName = row.profile->displayName,
         .UniqueId = row.playerId,
         .Rank = static_cast<std::uint32_t>(row.position + 1),
         .Value = value,
         .Data = static_cast<std::uint32_t>(PlayFabMan::getStatValue(known, stats.details)),
         .ExtendedData =
             static_cast<std::uint32_t>(PlayFabMan::getStatValue(known, stats.extendedDetails))});
  }
  return entries;
}

}  // namespace N_game
