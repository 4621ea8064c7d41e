#pragma once

#include "app/random/StatefulRandom.h"
#include "heroes/items/ItemDefinition.h"
#include "heroes/items/LootData.h"

namespace N_game {

enum class E_BonusPropertyType : int;

// What a chest may hold, and how rare it may be.
class LootTableDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<LootTableDefinition>&);

  struct RarityChanceData {
    static void describe(engine::Describe<RarityChanceData>&);

    int minFloor = 0;  // deeper than this, these count
    int percentRareChance = 0;
    int percentLegendaryChance = 0;
  };
  using Items = std::vector<const ItemDefinition*>;
  using Abilities = std::vector<const Ability*>;

  // Tries again for as long as the hero has it or has just been offered it.
  LootObject getLootFromTable(E_Hero heroType) const;
  LootObject tryGetLootDrop(const Items& items, const Abilities& abilities,
                            StatefulRandom& rng) const;
  // One or none.
  std::vector<const BonusProperty*> generateBonusProperties(E_BonusPropertyType type,
                                                            const Ability* abilityFilter,
                                                            ItemDefinition::E_Type itemType,
                                                            StatefulRandom& rng) const;

 private:
  int dropLevel() const;
  LootObject drawItem(const Items& items, E_BonusPropertyType type, StatefulRandom& rng) const;
  LootObject drawAbility(const Abilities& abilities, StatefulRandom& rng) const;
  std::pair<int, int> rarityChances() const;  // rare, legendary

  int _percentChanceForRare = 0;
  int _percentChanceForLegendary = 0;
  int _levelBoost = 0;
  std::vector<RarityChanceData> _rarityChanceDatas;
  Items _itemDefinitions;
  Abilities _abilityDefinitions;
  bool _hasAllAbilities = false;  // those of the game, in place of these
};

}  // namespace N_game
