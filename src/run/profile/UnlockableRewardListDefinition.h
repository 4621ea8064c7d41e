#pragma once

#include "engine/data/Describe.h"
#include "run/profile/E_Relic.h"

namespace N_game {

class BonusProperty;
class RelicDefinition;

// What is earned when so much has been reached.
struct UnlockableRewardData {
  static void describe(engine::Describe<UnlockableRewardData>&);

  int puzzlePieceThreshold = 0;  // puzzle points over all days
  int scoreThreshold = 0;        // gold of the best run
  E_Relic relicToUnlock = E_Relic::INVALID;
  const BonusProperty* bonusPropertyToUnlock = nullptr;
};

// How far the player is with one.
struct RewardProgress {
  int needed = 0;  // 0: no list has it
  int reached = 0;
};

// Rewards in the order in which they are earned.
class UnlockableRewardListDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<UnlockableRewardListDefinition>&);

  static RewardProgress progressTo(const RelicDefinition& relic);

  std::vector<UnlockableRewardData> unlockableRewards;

 private:
  void check(const engine::Value& where) const;
};

}  // namespace N_game
