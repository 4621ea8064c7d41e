#include "run/profile/UnlockableRewardListDefinition.h"

#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "heroes/items/BonusProperty.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "save/Meta.h"

namespace N_game {
namespace {

const engine::Registered<UnlockableRewardListDefinition> registered{
    "UnlockableRewardListDefinition"};

template <class Visitor>
void forEachReward(const Visitor& visitor) {
  for (const char* name : {"RelicsForGold", "RewardsForPuzzles"}) {
    const auto* list = engine::current().content().find<UnlockableRewardListDefinition>(name);
    if (!list) continue;
    for (const UnlockableRewardData& reward : list->unlockableRewards) visitor(reward);
  }
}

int bestScore() {
  const int slot = Profile::singleton()->getProfileSlot();
  return static_cast<int>(N_application::Meta::singleton()->getTopScore(slot));
}

}  // namespace

void UnlockableRewardData::describe(engine::Describe<UnlockableRewardData>& type) {
  using Self = UnlockableRewardData;
  type.field("puzzlePieceThreshold", &Self::puzzlePieceThreshold)
      .field("scoreThreshold", &Self::scoreThreshold)
      .field("relicToUnlock", &Self::relicToUnlock)
      .field("bonusPropertyToUnlock", &Self::bonusPropertyToUnlock);
}

void UnlockableRewardListDefinition::describe(
    engine::Describe<UnlockableRewardListDefinition>& type) {
  using Self = UnlockableRewardListDefinition;
  type.base<engine::Asset>()
      .required("unlockableRewards", &Self::unlockableRewards)
      .check<&Self::check>();
}

// Thresholds must rise: the bar ends at the last, and the next reward is the first one not reached.
void UnlockableRewardListDefinition::check(const engine::Value& where) const {
  if (unlockableRewards.empty()) where.fail("there is nothing to earn");
  UnlockableRewardData last;
  for (const UnlockableRewardData& reward : unlockableRewards) {
    const bool isForGold = reward.scoreThreshold > last.scoreThreshold;
    const bool isForPuzzles = reward.puzzlePieceThreshold > last.puzzlePieceThreshold;
    if (!isForGold && !isForPuzzles) where.fail("the thresholds must rise, from above 0");
    if (reward.relicToUnlock == E_Relic::INVALID && !reward.bonusPropertyToUnlock) {
      where.fail("a threshold has no reward");
    }
    last = reward;
  }
}

RewardProgress UnlockableRewardListDefinition::progressTo(const RelicDefinition& relic) {
  RewardProgress progress;
  forEachReward([&](const UnlockableRewardData& reward) {
    if (GameParams::getRelicDefinition(reward.relicToUnlock) != &relic) return;
    progress = reward.scoreThreshold > 0
                   ? RewardProgress{reward.scoreThreshold, bestScore()}
                   : RewardProgress{reward.puzzlePieceThreshold,
                                    Profile::singleton()->totalPuzzlePoints()};
  });
  return progress;
}

}  // namespace N_game
