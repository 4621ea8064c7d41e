#include "autoplay/players/FindJudge.h"

#include "app/events/E_GameEvent.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"

namespace N_game {
namespace {

bool isRarer(const Owned& one, const Owned& other) {
  return one.bonusProperties().size() > other.bonusProperties().size();
}

}  // namespace

FindJudge::FindJudge() {
  _events.join<&FindJudge::onLootRecieved>(E_GameEvent::EGE_LootRecieved, this);
}

bool FindJudge::wouldRatherLeaveIt() const {
  const auto& open = Control::actionSets();
  if (open.empty() || open.back() != "EquipMenu") return false;
  const HeroState& hero = *ObjectMan::getHeroState();
  return _offered.item ? isWorse(*_offered.item, hero)
                       : _offered.ability && isWorse(*_offered.ability, hero);
}

// A special effect makes up for a slightly lower figure, but not for any.
bool FindJudge::isWorse(const ItemInstance& offered, const HeroState& hero) {
  const ItemDefinition::E_Type type = offered.definition()->type;
  if (type == ItemDefinition::E_Type::Trinket) return false;
  const ItemInstance* worn = hero.getItem(type).get();
  if (!worn) return false;
  const float least = isRarer(offered, *worn) ? 0.85f : 0.95f;
  const auto isMuchLess = [&](Stat::E_Type stat) {
    const float now = hero.getStatValue(stat);
    const float then = now - worn->getStatModification(stat) + offered.getStatModification(stat);
    return then < least * now;
  };
  return isMuchLess(Stat::E_Type::AttackPower) || isMuchLess(Stat::E_Type::MaxHealth);
}

// A new skill must be two levels higher, or rarer: it plays best with the one that it knows.
bool FindJudge::isWorse(const AbilityInstance& offered, const HeroState& hero) {
  const AbilityInstance* first = hero.getAbility(0);
  if (!first || first->definition()->isEmptySlot()) return false;
  return offered.level() < first->level() + 2 && !isRarer(offered, *first);
}

}  // namespace N_game
