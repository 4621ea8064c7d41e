#pragma once

#include <map>
#include <memory>

#include "services/leaderboards/GamesLeaderboards.h"
#include "services/leaderboards/LeaderboardProvider.h"

namespace N_game {

// Publishes a run's score, time and shots one after the other, and loads lists with the names of
// those who stand in them. An answer counts for the question that it belongs to only.
class GPGLeaderboardProvider final : public LeaderboardProvider {
 public:
  void tryPublishRunResults(const RunResults& results,
                            RunResultsPublishedDelegate callback) override;
  void tryRetrieveLeaderboard(const LeaderboardSpecifier& specifier, int count,
                              LeaderboardRetrievedDelegate callback) override;
  std::string getLocalPlayerId() const override;

 private:
  struct PendingRunResult {
    RunResults results;
    RunResultsPublishedDelegate callback;
    int reportsDone = 0;  // of the score, the time and the shots, in this order

    bool isComplete() const { return reportsDone >= (results.isWin ? 3 : 1); }
  };
  struct PendingRequest {
    LeaderboardSpecifier specifier;
    std::size_t count = 0;
    LeaderboardRetrievedDelegate callback;
  };
  using Request = std::shared_ptr<const PendingRequest>;

  void publishNextScore(std::int64_t timestamp);
  void onReportScoreFinished(std::int64_t timestamp, int report, bool success);
  void onScoresRetrievedComplete(const Request& request, const GamesLeaderboards::Scores& scores);
  void onUsersLoaded(const Request& request, const std::vector<GamesLeaderboards::Score>& scores,
                     const std::vector<GamesLeaderboards::User>& users);

  std::map<std::int64_t, PendingRunResult> _pendingRunResults;  // by timestamp
  std::int64_t _publishInProgressRunResult = 0;
  Request _pendingRequest;  // the latest one, until it is answered
};

}  // namespace N_game
