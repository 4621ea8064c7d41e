#include "heroes/HeroState.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "heroes/HeroEvents.h"
#include "run/profile/Profile.h"
#include "run/profile/RunParameters.h"

namespace N_game {
namespace {

// What heroes have whose definition says nothing of it.
constexpr std::pair<Stat::E_Type, float> startingStats[] = {{Stat::E_Type::MaxHealth, 0},
                                                            {Stat::E_Type::MaxMana, 0},
                                                            {Stat::E_Type::AttackPower, 0},
                                                            {Stat::E_Type::Defense, 100},
                                                            {Stat::E_Type::LifeStealPercentage, 0},
                                                            {Stat::E_Type::EvasionPercentage, 0},
                                                            {Stat::E_Type::Dodge, 0},
                                                            {Stat::E_Type::Invulnerability, 0},
                                                            {Stat::E_Type::LootRareBoost, 0},
                                                            {Stat::E_Type::LootLegendaryBoost, 0},
                                                            {Stat::E_Type::LootLevelBoost, 0},
                                                            {Stat::E_Type::PoisonResistance, 100},
                                                            {Stat::E_Type::BleedResistance, 100},
                                                            {Stat::E_Type::ShockResistance, 100},
                                                            {Stat::E_Type::PoisonMultiplier, 1},
                                                            {Stat::E_Type::BleedMultiplier, 1},
                                                            {Stat::E_Type::ShockMultiplier, 1},
                                                            {Stat::E_Type::RegenMultiplier, 1},
                                                            {Stat::E_Type::ManaburnMultiplier, 1},
                                                            {Stat::E_Type::GoldMultiplier, 1},
                                                            {Stat::E_Type::ThornsMultiplier, 1}};

}  // namespace

HeroState::HeroState(const HeroDefinition& definition, int level)
    : _definition(&definition), _level(level) {
  for (const auto& [type, value] : startingStats) _stats.emplace(type, Stat(type, value));
  for (const Stat& stat : definition.stats) _stats[stat.type()] = stat;
  _health = maxHealth();
  _mana = getStatValue(Stat::E_Type::MaxMana);
}

void HeroState::equip(const StartingHeroLoadout& loadout) {
  const std::vector<const BonusProperty*> none;
  const auto wear = [&](const ItemDefinition* item, int level) {
    if (item) setItem(std::make_shared<ItemInstance>(item, none, level), true, -1);
  };
  const auto learn = [&](int slot, const Ability* ability, int level) {
    if (ability) {
      setAbility(slot, std::make_shared<HeroAbilityInstance>(ability, none, level, slot));
    }
  };
  learn(1, loadout.ability2, loadout.ability2Level);
  learn(0, loadout.ability1, loadout.ability1Level);
  wear(loadout.armor, loadout.armorLevel);
  wear(loadout.weapon, loadout.weaponLevel);
  wear(loadout.trinket, 0);
}

const Stat* HeroState::getStat(Stat::E_Type type) const {
  const auto found = _stats.find(type);
  return found == _stats.end() ? nullptr : &found->second;
}

float HeroState::getStatValue(Stat::E_Type type) const {
  const Stat* stat = getStat(type);
  return stat ? stat->getValue(_level) : 0;
}

void HeroState::takeDamage(const DamageInfo& info) {
  ObjectMan::getHeroActor()->modifyHealth(info);
}

void HeroState::takeHeal(const HealInfo& info) {
  HealInfo whole = info;
  whole.amount = std::nearbyint(info.amount);
  if (whole.amount != 0) ObjectMan::getHeroActor()->modifyHealth(whole);
}

void HeroState::modifyHealth(const DamageInfo& change) {
  const float before = _health;
  _health = std::clamp(_health + change.amount, 0.0f, maxHealth());
  if (_health == 0) {
    const auto& tags = Profile::singleton()->seasonalEventTags();
    if (std::find(tags.begin(), tags.end(), "godmode") != tags.end()) {
      _health = 1;
    } else {
      ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_HeroHitZeroHealth);
    }
  }
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_ActorHealthModified,
      ActorHealthModifiedData::Create(change, before, _health, maxHealth()));
}

void HeroState::modifyMana(const ManaInfo& change) {
  _mana = std::clamp(_mana + change.amount, 0.0f, maxMana());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorManaModified,
                                 ActorManaModifiedData{.reason = change.reason,
                                                       .source = change.source,
                                                       .target = change.target,
                                                       .instigator = change.instigator,
                                                       .delta = change.amount,
                                                       .finalMana = _mana});
}

// Nobody rises by it yet.
void HeroState::modifyXp(int xp, E_Source source, int sourcePegIndex) {
  _xp = std::max(0, _xp + xp);
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_HeroXpModified,
      HeroXpModifiedData{
          .source = source, .delta = xp, .totalXp = _xp, .pegIndex = sourcePegIndex});
}

void HeroState::setItem(Item item, bool, int trinketInsertIndex) {
  switch (item->definition()->type) {
    case ItemDefinition::E_Type::Armor:
      _items[ARMOR_INDEX] = std::move(item);
      return;
    case ItemDefinition::E_Type::Weapon:
      _items[WEAPON_INDEX] = std::move(item);
      return;
    case ItemDefinition::E_Type::Trinket:
      break;
  }
  auto& list = item->definition()->isWoeTrinket ? _woesTrinkets : _trinkets;
  const int end = static_cast<int>(list.size());
  const int place = trinketInsertIndex < 0 ? end : std::min(trinketInsertIndex, end);
  list.insert(list.begin() + place, std::move(item));
}

void HeroState::removeTrinket(const ItemDefinition* trinket) {
  const auto found = std::find_if(_trinkets.begin(), _trinkets.end(),
                                  [&](const Item& item) { return item->definition() == trinket; });
  if (found != _trinkets.end()) _trinkets.erase(found);
}

void HeroState::setAbility(int index, std::shared_ptr<AbilityInstance> ability) {
  _abilityCaster.setAbility(index, std::move(ability));
}

}  // namespace N_game
