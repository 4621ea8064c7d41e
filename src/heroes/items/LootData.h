#pragma once

#include <memory>
#include <vector>

namespace N_game {

class Ability;
class AbilityInstance;
class BonusProperty;
class ItemDefinition;
class ItemInstance;
struct LootData;

// What a chest holds: an item, an ability, the reward for a puzzle, or nothing.
struct LootObject {
  std::shared_ptr<ItemInstance> itemInstance;
  std::shared_ptr<AbilityInstance> abilityInstance;
  bool isDailyPuzzleReward = false;

  bool isEmpty() const { return !itemInstance && !abilityInstance && !isDailyPuzzleReward; }
  static LootObject from(const LootData& saved);
};

// The same as a run keeps it, so that a room offers nothing else when it is loaded again.
struct LootData {
  static auto savedFields();

  LootData() = default;
  explicit LootData(const LootObject& loot);

  const ItemDefinition* itemDefinition = nullptr;
  const Ability* abilityDefinition = nullptr;
  int level = 0;
  std::vector<const BonusProperty*> bonusProperties;
  bool isDailyPuzzleReward = false;
};

}  // namespace N_game
