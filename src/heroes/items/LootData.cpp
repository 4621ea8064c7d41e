#include "heroes/items/LootData.h"

#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/ItemInstance.h"

namespace N_game {

LootObject LootObject::from(const LootData& saved) {
  LootObject loot{.isDailyPuzzleReward = saved.isDailyPuzzleReward};
  if (saved.itemDefinition) {
    loot.itemInstance =
        std::make_shared<ItemInstance>(saved.itemDefinition, saved.bonusProperties, saved.level);
  } else if (saved.abilityDefinition) {
    loot.abilityInstance = std::make_shared<HeroAbilityInstance>(
        saved.abilityDefinition, saved.bonusProperties, saved.level, -1);
  }
  return loot;
}

LootData::LootData(const LootObject& loot) : isDailyPuzzleReward(loot.isDailyPuzzleReward) {
  const auto take = [this](const auto& owned, auto& definition) {
    definition = owned.definition();
    level = owned.level();
    bonusProperties = owned.bonusProperties();
  };
  if (loot.itemInstance) {
    take(*loot.itemInstance, itemDefinition);
  } else if (loot.abilityInstance) {
    take(*loot.abilityInstance, abilityDefinition);
  }
}

}  // namespace N_game
