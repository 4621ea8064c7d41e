#include "heroes/items/ItemGain.h"

#include "heroes/actions/actors/AddStatModifierAction.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemInstance.h"

namespace N_game {
namespace {

float givenBy(const BonusProperty& extra, Stat::E_Type type, int level) {
  float sum = 0;
  for (const Action* action : extra.equipActions()) {
    const auto* stats = dynamic_cast<const AddStatModifierAction*>(action);
    const StatModifier* modifier = stats ? stats->getModifierForStat(type) : nullptr;
    if (modifier) sum += modifier->getModifierInstance(level, false).value;
  }
  return sum;
}

float givenBy(const ItemInstance& item, Stat::E_Type type) {
  float sum = item.getStatModification(type);
  for (const BonusProperty* extra : item.bonusProperties()) {
    sum += givenBy(*extra, type, item.level());
  }
  return sum;
}

}  // namespace

int gainOver(const ItemInstance& found, const ItemInstance* worn) {
  const bool isArmor = found.definition()->type == ItemDefinition::E_Type::Armor;
  const auto type = isArmor ? Stat::E_Type::MaxHealth : Stat::E_Type::AttackPower;
  const float before = worn ? givenBy(*worn, type) : 0;
  return static_cast<int>(std::lround(givenBy(found, type) - before));
}

}  // namespace N_game
