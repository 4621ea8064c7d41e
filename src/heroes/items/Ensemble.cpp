#include "heroes/items/Ensemble.h"

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroState.h"
#include "heroes/stats/TextAmounts.h"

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

std::string signOf(const engine::Picture* picture) {
  return picture ? "<q=" + picture->name() + ">" : "";
}

Ensemble::Partner partnerOf(const ItemDefinition& item, const HeroState& hero) {
  return {.name = item.playerFacingName(),
          .sign = signOf(item.picture),
          .isCarried = isCarried(item, hero)};
}

Ensemble::Partner partnerOf(const Ability& ability, const HeroState& hero) {
  const auto* icon = ability.iconPrefab
                         ? ability.iconPrefab->prototype().getInChildren<engine::SpriteRenderer>()
                         : nullptr;
  return {.name = ability.playerFacingName(),
          .sign = signOf(icon ? icon->picture() : nullptr),
          .isCarried = hero.hasAbility(&ability)};
}

// "Fork or Rotten Tomato"
std::string anyOf(const std::vector<Ensemble::Partner>& partners) {
  std::string names;
  for (const Ensemble::Partner& one : partners) {
    const std::string name = "<c=ember>" + one.name + "</c>";
    const std::string either = DKStringTable::getEntry(E_StringTable::Game, "s_ensemble_partners");
    names += names.empty() ? name : " " + StringProcessor::fill(either, name);
  }
  return names;
}

}  // namespace

void Ensemble::describe(engine::Describe<Ensemble>& type) {
  type.base<engine::Asset>()
      .field("name", &Ensemble::_name)
      .field("text", &Ensemble::_text)
      .field("items", &Ensemble::_items)
      .field("abilities", &Ensemble::_abilities)
      .check<&Ensemble::check>();
}

void Ensemble::check(const engine::Value& where) const {
  if (_text.empty() != _name.empty()) where.fail("what is done together has a name and a text");
  if (!_text.empty() && _items.empty()) where.fail("the first item does what is done together");
}

bool Ensemble::has(const engine::Asset& find) const {
  const auto isIt = [&](const engine::Asset* one) { return one == &find; };
  return std::ranges::any_of(_items, isIt) || std::ranges::any_of(_abilities, isIt);
}

bool Ensemble::joins(const engine::Asset& one, const engine::Asset& other,
                     const HeroState& hero) const {
  if (_text.empty()) return true;
  const ItemDefinition* first = _items.front();
  return isFor(first->heroType, hero) && (first == &one || first == &other);
}

std::vector<Ensemble::Partner> Ensemble::partnersOf(const engine::Asset& find,
                                                    const HeroState& hero) {
  std::vector<Partner> partners;
  const auto add = [&](const auto& one, const Partner& partner) {
    if (&one == &find || !isFor(one.heroType, hero)) return;
    if (std::ranges::find(partners, partner.name, &Partner::name) == partners.end()) {
      partners.push_back(partner);
    }
  };
  for (const Ensemble* ensemble : engine::current().content().all<Ensemble>()) {
    if (!ensemble->has(find)) continue;
    for (const ItemDefinition* item : ensemble->_items) {
      if (takesPlaceOf(*item, find) || !ensemble->joins(find, *item, hero)) continue;
      add(*item, partnerOf(*item, hero));
    }
    for (const Ability* ability : ensemble->_abilities) {
      if (ensemble->joins(find, *ability, hero)) add(*ability, partnerOf(*ability, hero));
    }
  }
  std::ranges::stable_partition(partners, &Partner::isCarried);
  return partners;
}

std::string Ensemble::carriedWith(const engine::Asset& find, const HeroState& hero) {
  std::string names;
  for (const Partner& one : partnersOf(find, hero)) {
    if (one.isCarried) names += (names.empty() ? "" : ", ") + one.sign + one.name;
  }
  return names;
}

// --- What they do together

std::vector<Ensemble::Partner> Ensemble::members(const HeroState& hero) const {
  std::vector<Partner> members;
  for (const ItemDefinition* item : _items) {
    members.push_back(partnerOf(*item, hero));
  }
  for (const Ability* ability : _abilities) {
    members.push_back(partnerOf(*ability, hero));
  }
  return members;
}

bool Ensemble::isTogether(const HeroState& hero) const {
  return !_items.empty() && isCarried(*_items.front(), hero) &&
         std::ranges::count_if(members(hero), &Partner::isCarried) > 1;
}

std::string Ensemble::playerFacingName() const {
  return DKStringTable::getEntry(E_StringTable::Game, _name);
}

std::string Ensemble::effectsOf(const engine::Asset& find, const HeroState& hero, bool isNew) {
  std::string effects;
  for (const Ensemble* ensemble : engine::current().content().all<Ensemble>()) {
    if (ensemble->_text.empty() || !ensemble->has(find)) continue;
    if (!isNew && !ensemble->isTogether(hero)) continue;
    const ItemDefinition& first = *ensemble->_items.front();
    if (!isFor(first.heroType, hero)) continue;
    std::vector<Partner> partners = ensemble->members(hero);
    if (&find == &first) {
      partners.erase(partners.begin());
    } else {
      partners.erase(partners.begin() + 1, partners.end());
    }
    std::erase_if(partners, [](const Partner& one) { return !one.isCarried; });
    if (partners.empty()) continue;
    const std::string names = anyOf(partners);
    std::vector<const Stat*> stats;
    first.getStats(stats);
    const HeroState::Item& worn = hero.getItem(first.type);
    TextAmounts amounts(worn && worn->definition() == &first ? worn->level() : 0);
    amounts.add(stats);
    for (const auto& [id, value] : first.intContextEntries) amounts.add(id.text(), value);
    const std::string text = DKStringTable::getEntry(E_StringTable::Game, ensemble->_text);
    effects += "\n" + StringProcessor::fill(amounts.fillNames(text), names);
  }
  return effects;
}

}  // namespace N_game
