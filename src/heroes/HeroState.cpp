#include "heroes/HeroState.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/actions/Action.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/stats/StatEvents.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogFilter.h"
#include "run/profile/Profile.h"
#include "run/profile/RunParameters.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "services/achievements/GameAchievements.h"
#include "services/analytics/DuskbannerTracker.h"

namespace N_game {
namespace {

// The stats of a hero whose definition doesn't name them.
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

namespace {

void noteForDialogs(const DialogFilter& fact) {
  if (Profile* profile = Profile::singleton()) profile->setRunDialogFilter(fact);
}

}  // namespace

HeroState::HeroState(const HeroDefinition& definition, int level)
    : _definition(&definition), _level(level) {
  for (const auto& [type, value] : startingStats) _stats.emplace(type, Stat(type, value));
  for (const Stat& stat : definition.stats) _stats[stat.type()] = stat;
  followMaximums();
  _health = maxHealth();
  _mana = maxMana();
}

void HeroState::enter(BoardActor& actor) {
  _actor = &actor;
  _abilityCaster.setOwner(actor);
  _events.leave();
  _events.join<&HeroState::onActorStatModified>(E_GameEvent::EGE_ActorStatModified, this);
  _events.join<&HeroState::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
}

void HeroState::equip(const StartingHeroLoadout& loadout) {
  const std::vector<const BonusProperty*> none;
  Profile* profile = Profile::singleton();
  const auto learn = [&](int slot, const Ability* ability, int level) {
    if (!ability) return;
    const auto learnt = std::make_shared<HeroAbilityInstance>(ability, none, level, slot);
    _abilityCaster.setAbility(slot, learnt);
    if (profile && slot == 0) profile->setLastAbilityDrop(*learnt);
  };
  const auto wear = [&](const ItemDefinition* item, int level) {
    if (!item) return;
    const auto worn = std::make_shared<ItemInstance>(item, none, level);
    setItem(worn, true, -1);
    if (profile) profile->setLastItemDrop(*worn);
  };
  learn(1, loadout.ability2, loadout.ability2Level);
  learn(0, loadout.ability1, loadout.ability1Level);
  wear(loadout.armor, loadout.armorLevel);
  wear(loadout.weapon, loadout.weaponLevel);
  wear(loadout.trinket, 0);
  for (const ItemDefinition* trinket : _definition->trinkets) wear(trinket, 0);
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    if (rule.heroStartingTriggerBlock.isValid()) {
      _actor->addTriggerBlock(rule.heroStartingTriggerBlock, 0);
    }
    const auto& health = rule.heroMaxHealthOverride;
    if (health && health->getValue(0) > 0) _stats[Stat::E_Type::MaxHealth] = *health;
  });
  followMaximums();
  _health = maxHealth();
  _mana = maxMana();
}

const Stat* HeroState::getStat(Stat::E_Type type) const {
  const auto found = _stats.find(type);
  return found == _stats.end() ? nullptr : &found->second;
}

float HeroState::goldMultiplier() const {
  return getStat(Stat::E_Type::GoldMultiplier)->getNonFlooredValue(_level);
}

float HeroState::getStatValue(Stat::E_Type type) const {
  const Stat* stat = getStat(type);
  return stat ? stat->getValue(_level) : 0;
}

int HeroState::multiplyGold(int value) {
  const HeroState* hero = ObjectMan::getHeroState();
  return hero ? static_cast<int>(std::nearbyint(hero->goldMultiplier() * static_cast<float>(value)))
              : value;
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
  float delta = change.amount;
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    if (rule.doubleAllManaGain && delta > 0) delta *= 2;
  });
  _mana = std::clamp(_mana + delta, 0.0f, maxMana());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorManaModified,
                                 ActorManaModifiedData{.reason = change.reason,
                                                       .source = change.source,
                                                       .target = change.target,
                                                       .instigator = change.instigator,
                                                       .delta = delta,
                                                       .finalMana = _mana});
}

void HeroState::initializeHeroModel(HeroModel& model) const {
  model.setHeroDefinition(*_definition);
  for (const Item& item : _items) {
    if (item) item->applyTo(model);
  }
}

// --- Levels

int HeroState::requiredXpAt(int level) {
  const std::vector<int>& required = GameParams::definition().XPRequiredPerLevel_ListVersion;
  if (required.empty()) return 0;
  return required[std::clamp(level, 0, static_cast<int>(required.size()) - 1)];
}

int HeroState::xpTowardNextLevel() const {
  int xp = _xp;
  for (int level = 0; level < _level; ++level) xp -= requiredXpAt(level);
  return xp;
}

void HeroState::modifyXp(int xp, E_Source source, int sourcePegIndex) {
  _xp = std::max(0, _xp + xp);
  const int required = requiredXpForNextLevel();
  if (required > 0 && xpTowardNextLevel() >= required) setLevel(_level + 1);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroXpModified,
                                 HeroXpModifiedData{.source = source,
                                                    .delta = xp,
                                                    .totalXp = _xp,
                                                    .xpTowardNextLevel = xpTowardNextLevel(),
                                                    .requiredXpForLevel = requiredXpForNextLevel(),
                                                    .pegIndex = sourcePegIndex});
}

// Health and mana stay as they are when their maximum grows with the level: the actions of the
// level decide about them.
void HeroState::setLevel(int level) {
  _level = level;
  followMaximums();
  if (level >= 12) GameAchievements::onHighLevelCompleted();
  const auto& gifts = _definition->actionsPerLevelUp;
  if (!gifts.empty() && level > 0) {
    BoardEventContext context;
    context.set(ContextNamespace::KEY_LEVEL, level);
    for (const Action* action : gifts[(level - 1) % gifts.size()]) action->trigger(context);
  }
  DuskbannerTracker::post({E_TrackerEvent::LevelUp, {level}, {}});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLevelModified, HeroLevelModifiedData{level});
}

// --- Stats that change

void HeroState::followMaximums() {
  _followedMaxHealth = maxHealth();
  _followedMaxMana = maxMana();
}

namespace {

// The value grows with its maximum, and never stands above it. Several events may report the same
// growth, so it is counted from the maximum that was followed last.
float follow(float value, float& followed, float maximum) {
  const float growth = maximum - std::exchange(followed, maximum);
  return std::max(0.0f, std::min(value + std::max(growth, 0.0f), maximum));
}

}  // namespace

void HeroState::onActorStatModified(const ActorStatModifiedData& change) {
  if (!change.target || change.target != _actor) return;
  if (change.type == Stat::E_Type::MaxHealth) {
    if (change.newValue >= 800) GameAchievements::onHighMaxHealthCompleted();
    const float before = std::exchange(_health, follow(_health, _followedMaxHealth, maxHealth()));
    if (_health == before) return;
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ActorHealthModified,
        ActorHealthModifiedData::Create({.reason = E_HealthModificationReason::StatModification,
                                         .amount = _health - before,
                                         .instigator = change.instigator,
                                         .source = change.source,
                                         .target = change.target},
                                        before, _health, maxHealth()));
  } else if (change.type == Stat::E_Type::MaxMana) {
    if (change.newValue >= 200) GameAchievements::onHighMaxManaCompleted();
    const float before = std::exchange(_mana, follow(_mana, _followedMaxMana, maxMana()));
    if (_mana == before) return;
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ActorManaModified,
        ActorManaModifiedData{.reason = E_ManaModificationReason::StatModification,
                              .target = change.target,
                              .delta = _mana - before,
                              .finalMana = _mana});
  } else if (change.type == Stat::E_Type::AttackPower) {
    const bool isEarned = change.newValue - change.previousValue < 5000;
    if (change.newValue >= 1500 && isEarned) GameAchievements::onHighAttackCompleted();
  }
}

void HeroState::announceMaximum(Stat::E_Type type, float previousValue) {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorStatModified,
                                 ActorStatModifiedData{.instigator = _actor,
                                                       .source = _actor,
                                                       .target = _actor,
                                                       .type = type,
                                                       .previousValue = previousValue,
                                                       .newValue = getStatValue(type)});
}

void HeroState::onRoundEnding() {
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    if (!rule.shouldExcessManaHurtHero || _mana <= 9) return;
    modifyHealth({.reason = E_HealthModificationReason::Buff,
                  .amount = -_mana,
                  .instigator = _actor,
                  .source = _actor,
                  .target = _actor});
  });
}

// --- Equipment

void HeroState::setItem(Item item, bool, int trinketInsertIndex) {
  const float health = maxHealth(), mana = maxMana();
  const ItemDefinition& definition = *item->definition();
  if (definition.type == ItemDefinition::E_Type::Trinket) {
    auto& list = definition.isWoeTrinket ? _woesTrinkets : _trinkets;
    const int end = static_cast<int>(list.size());
    const bool isPlaced = !definition.isWoeTrinket && trinketInsertIndex >= 0;
    list.insert(list.begin() + (isPlaced ? std::min(trinketInsertIndex, end) : end), item);
    noteForDialogs({"HASTRINKET" + definition.name(), ""});
  } else {
    const bool isArmor = definition.type == ItemDefinition::E_Type::Armor;
    const Item old = std::exchange(_items[isArmor ? ARMOR_INDEX : WEAPON_INDEX], item);
    if (old) old->removeFrom(*this, *_actor);
    noteForDialogs({isArmor ? "HASARMOR" : "HASWEAPON", definition.name()});
  }
  item->applyTo(*this, *_actor);
  announceMaximum(Stat::E_Type::MaxHealth, health);
  announceMaximum(Stat::E_Type::MaxMana, mana);
}

void HeroState::removeTrinket(const ItemDefinition* trinket) {
  const auto found = std::find_if(_trinkets.begin(), _trinkets.end(),
                                  [&](const Item& item) { return item->definition() == trinket; });
  if (found != _trinkets.end()) removeTrinketAt(static_cast<int>(found - _trinkets.begin()));
}

void HeroState::removeTrinketAt(int index) {
  const float health = maxHealth(), mana = maxMana();
  const Item removed = _trinkets[index];
  removed->removeFrom(*this, *_actor);
  _trinkets.erase(_trinkets.begin() + index);
  const auto isOne = [&](const Item& item) { return item->definition() == removed->definition(); };
  const auto other = std::find_if(_trinkets.begin(), _trinkets.end(), isOne);
  if (other != _trinkets.end()) (*other)->remindOfAmounts(*_actor);
  announceMaximum(Stat::E_Type::MaxHealth, health);
  announceMaximum(Stat::E_Type::MaxMana, mana);
}

bool HeroState::hasIdenticalItem(const ItemInstance& item) const {
  return std::any_of(_items.begin(), _items.end(),
                     [&](const Item& worn) { return worn && worn->isIdenticalTo(item); });
}

bool HeroState::hasIdenticalTrinket(const ItemDefinition* trinket) const {
  const auto isOne = [&](const Item& item) { return item->definition() == trinket; };
  return std::any_of(_trinkets.begin(), _trinkets.end(), isOne) ||
         std::any_of(_woesTrinkets.begin(), _woesTrinkets.end(), isOne);
}

namespace {

int slotOf(int button) {
  const Profile* profile = Profile::singleton();
  return profile && profile->abilityButtonsSwapped() ? 1 - button : button;
}

}  // namespace

AbilityInstance* HeroState::getAbility(int index) const {
  return _abilityCaster.getAbility(slotOf(index));
}

bool HeroState::hasAbility(const Ability* definition) const {
  for (int slot = 0; slot < ABILITY_COUNT; ++slot) {
    const AbilityInstance* ability = _abilityCaster.getAbility(slot);
    if (ability && ability->definition() == definition) return true;
  }
  return false;
}

void HeroState::setAbility(int index, std::shared_ptr<AbilityInstance> ability) {
  _abilityCaster.setAbility(slotOf(index), std::move(ability));
}

}  // namespace N_game
