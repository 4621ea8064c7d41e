#include "heroes/items/Ensemble.h"

#include "engine/objects/Engine.h"
#include "heroes/HeroState.h"

namespace N_game {
namespace {

const engine::Registered<Ensemble> registered{"Ensemble"};

bool isFor(E_Hero one, const HeroState& hero) {
  return one == hero.getType() || one == E_Hero::EH_INVALID;
}

// One would have to go for the other.
bool takesPlaceOf(const ItemDefinition& item, const engine::Asset& find) {
  const auto* other = dynamic_cast<const ItemDefinition*>(&find);
  return other && other->type == item.type && item.type != ItemDefinition::E_Type::Trinket;
}

bool isCarried(const ItemDefinition& item, const HeroState& hero) {
  if (item.type == ItemDefinition::E_Type::Trinket) return hero.hasIdenticalTrinket(&item);
  const HeroState::Item& worn = hero.getItem(item.type);
  return worn && worn->definition() == &item;
}

}  // namespace

void Ensemble::describe(engine::Describe<Ensemble>& type) {
  type.base<engine::Asset>()
      .field("items", &Ensemble::_items)
      .field("abilities", &Ensemble::_abilities);
}

bool Ensemble::has(const engine::Asset& find) const {
  const auto isIt = [&](const engine::Asset* one) { return one == &find; };
  return std::ranges::any_of(_items, isIt) || std::ranges::any_of(_abilities, isIt);
}

std::vector<Ensemble::Partner> Ensemble::partnersOf(const engine::Asset& find,
                                                    const HeroState& hero) {
  std::vector<Partner> partners;
  const auto add = [&](const auto& one, bool isCarried) {
    if (&one == &find || !isFor(one.heroType, hero)) return;
    const std::string name = one.playerFacingName();
    if (std::ranges::find(partners, name, &Partner::name) == partners.end()) {
      partners.push_back({name, isCarried});
    }
  };
  for (const Ensemble* ensemble : engine::current().content().all<Ensemble>()) {
    if (!ensemble->has(find)) continue;
    for (const ItemDefinition* item : ensemble->_items) {
      if (!takesPlaceOf(*item, find)) add(*item, isCarried(*item, hero));
    }
    for (const Ability* ability : ensemble->_abilities) add(*ability, hero.hasAbility(ability));
  }
  std::ranges::stable_partition(partners, &Partner::isCarried);
  return partners;
}

bool Ensemble::isAwaited(const engine::Asset& find, const HeroState& hero) {
  const std::vector<Partner> partners = partnersOf(find, hero);
  return !partners.empty() && partners.front().isCarried;
}

}  // namespace N_game
