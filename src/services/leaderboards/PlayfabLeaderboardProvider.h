#pragma once

#include "services/platform/PlayFabMan.h"

namespace N_game {

// Records on the house's own service. It only ranks the greatest first, so that times and shots are
// kept there as what is left of the greatest number.
class PlayfabLeaderboardProvider final : public LeaderboardProvider {
 public:
  void tryPublishRunResults(const RunResults& results,
                            RunResultsPublishedDelegate callback) override;
  void tryRetrieveLeaderboard(const LeaderboardSpecifier& specifier, int count,
                              LeaderboardRetrievedDelegate callback) override;
  std::string getLocalPlayerId() const override { return PlayFabMan::singleton().playFabId(); }

  static std::vector<LeaderboardEntry> entriesOf(const std::vector<PlayFabMan::Row>& rows,
                                                 const LeaderboardSpecifier& specifier);
};

}  // namespace N_game
