// What the profile knows of the run's finds.
#include "heroes/abilities/AbilityInstance.h"
#include "heroes/items/ItemInstance.h"
#include "run/definitions/GameParams.h"
#include "run/profile/ProfileRecords.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

constexpr double heaviest = std::numeric_limits<int>::max() / 3;  // the three are added up

// The kind that came falls back to where it began, the others grow.
void weigh(DropWeights& weights, int DropWeights::* dropped) {
  const float growth = GameParams::definition().dropWeightMultiplier;
  for (int DropWeights::* kind :
       {&DropWeights::armor, &DropWeights::weapon, &DropWeights::ability}) {
    const float grown = static_cast<float>(weights.*kind) * growth;
    weights.*kind = kind == dropped ? DropWeights::base().*kind
                                    : static_cast<int>(std::min<double>(grown, heaviest));
  }
}

}  // namespace

void Profile::incrementItemSoldStreak() { ++_run.itemSoldStreak; }
void Profile::clearItemSoldStreak() { _run.itemSoldStreak = 0; }
bool Profile::hasSavedLoot(int platform) const {
  return platform < static_cast<int>(_run.savedLoot.size());
}
const std::vector<LootData>& Profile::savedLoot() const { return _run.savedLoot; }
void Profile::clearSavedLoot() { _run.savedLoot.clear(); }

void Profile::setLastItemDrop(const ItemInstance& item) {
  const ItemDefinition* definition = item.definition();
  if (definition->type == ItemDefinition::E_Type::Trinket) return;
  const bool isArmor = definition->type == ItemDefinition::E_Type::Armor;
  (isArmor ? _run.lastDrops.armor : _run.lastDrops.weapon) = definition;
  weigh(_run.dropWeights, isArmor ? &DropWeights::armor : &DropWeights::weapon);
}

void Profile::setLastAbilityDrop(const AbilityInstance& ability) {
  _run.lastDrops.ability = ability.definition();
  weigh(_run.dropWeights, &DropWeights::ability);
}

float Profile::getItemSoldStreakMultiplier() const {
  float multiplier = 1;
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    if (rule.dropStreakGoldMultiplier <= 0) return;
    multiplier += rule.dropStreakGoldMultiplier * static_cast<float>(_run.itemSoldStreak);
  });
  return multiplier;
}

void Profile::saveLoot(int platform, const LootObject& loot) {
  if (!hasSavedLoot(platform)) _run.savedLoot.resize(platform + 1);
  _run.savedLoot[platform] = LootData(loot);
}

}  // namespace N_game
