#include "run/profile/UnlockableRewardListDefinition.h"

#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "heroes/items/BonusProperty.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

const engine::Registered<UnlockableRewardListDefinition> registeredRewards{
    "UnlockableRewardListDefinition"};

template <class Visitor>
void forEachReward(const Visitor& visitor) {
  for (const char* name : {"RelicsForGold", "RewardsForPuzzles"}) {
    const auto* list = engine::current().content().find<UnlockableRewardListDefinition>(name);
    if (!list) continue;
    for (const UnlockableRewardData& reward : list->unlockableRewards) visitor(reward);
  }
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
  type.base<engine::Asset>().required("unlockableRewards",
                                      &UnlockableRewardListDefinition::unlockableRewards);
}

int UnlockableRewardListDefinition::thresholdOf(const RelicDefinition& relic) {
  int threshold = 0;
  forEachReward([&](const UnlockableRewardData& reward) {
    if (GameParams::getRelicDefinition(reward.relicToUnlock) != &relic) return;
    threshold = std::max(reward.scoreThreshold, reward.puzzlePieceThreshold);
  });
  return threshold;
}

}  // namespace N_game
