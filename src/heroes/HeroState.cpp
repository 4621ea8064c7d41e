#include "heroes/HeroState.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "heroes/HeroEvents.h"
#include "heroes/items/BonusProperty.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RunParameters.h"
#include "save/Each.h"
#include "save_generated.h"

namespace N_game {
namespace {

namespace saved = N_saveData;
using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;

// Each stat of a hero with its field in the save. The first eight are always there.
struct SavedStat {
  using Add = void (saved::HeroSaveDataBuilder::*)(Offset<saved::StatSaveData>);
  using Get = const saved::StatSaveData* (saved::HeroSaveData::*)() const;
  Stat::E_Type type;
  Add add;
  Get get;
  float startingValue = 0;  // of heroes whose definition says nothing of it
};
using Table = saved::HeroSaveData;
using Builder = saved::HeroSaveDataBuilder;
constexpr int requiredStats = 8;
constexpr SavedStat savedStats[] = {
    {Stat::E_Type::MaxHealth, &Builder::add_MaxHealth, &Table::MaxHealth},
    {Stat::E_Type::MaxMana, &Builder::add_MaxMana, &Table::MaxMana},
    {Stat::E_Type::AttackPower, &Builder::add_AttackPower, &Table::AttackPower},
    {Stat::E_Type::Defense, &Builder::add_Defense, &Table::Defense, 100},
    {Stat::E_Type::LifeStealPercentage, &Builder::add_LifeStealPercentage,
     &Table::LifeStealPercentage},
    {Stat::E_Type::EvasionPercentage, &Builder::add_EvasionPercentage, &Table::EvasionPercentage},
    {Stat::E_Type::Dodge, &Builder::add_Dodge, &Table::Dodge},
    {Stat::E_Type::Invulnerability, &Builder::add_Invulnerability, &Table::Invulnerability},
    {Stat::E_Type::LootRareBoost, &Builder::add_LootRareBoost, &Table::LootRareBoost},
    {Stat::E_Type::LootLegendaryBoost, &Builder::add_LootLegendaryBoost,
     &Table::LootLegendaryBoost},
    {Stat::E_Type::LootLevelBoost, &Builder::add_LootLevelBoost, &Table::LootLevelBoost},
    {Stat::E_Type::PoisonResistance, &Builder::add_PoisonResist, &Table::PoisonResist, 100},
    {Stat::E_Type::BleedResistance, &Builder::add_BleedResist, &Table::BleedResist, 100},
    {Stat::E_Type::ShockResistance, &Builder::add_ShockResist, &Table::ShockResist, 100},
    {Stat::E_Type::PoisonMultiplier, &Builder::add_PoisonMultiplier, &Table::PoisonMultiplier, 1},
    {Stat::E_Type::BleedMultiplier, &Builder::add_BleedMultiplier, &Table::BleedMultiplier, 1},
    {Stat::E_Type::ShockMultiplier, &Builder::add_ShockMultiplier, &Table::ShockMultiplier, 1},
    {Stat::E_Type::RegenMultiplier, &Builder::add_RegenMultiplier, &Table::RegenMultiplier, 1},
    {Stat::E_Type::ManaburnMultiplier, &Builder::add_ManaburnMultiplier, &Table::ManaburnMultiplier,
     1},
    {Stat::E_Type::GoldMultiplier, &Builder::add_GoldMultiplier, &Table::GoldMultiplier, 1},
    {Stat::E_Type::ThornsMultiplier, &Builder::add_ThornsMultiplier, &Table::ThornsMultiplier, 1}};

template <class Definition>
std::vector<std::string> bonusNames(const OwnedAsset<Definition>& owned) {
  std::vector<std::string> names;
  for (const BonusProperty* property : owned.bonusProperties()) names.push_back(property->name());
  return names;
}

template <class Stored>
std::vector<const BonusProperty*> bonusesOf(const Stored& stored) {
  std::vector<const BonusProperty*> properties;
  for (const flatbuffers::String* name : saved::each(stored.BonusProperties())) {
    if (const auto* property = GameParams::getBonusProperty(name->string_view())) {
      properties.push_back(property);
    }
  }
  return properties;
}

template <class Definition, class Create>
auto saveOwned(FlatBufferBuilder& builder, const OwnedAsset<Definition>* owned, Create create) {
  if (!owned) return create(builder, builder.CreateString(""), 0, 0);
  const auto name = builder.CreateString(owned->definition()->name());
  const std::vector<std::string> names = bonusNames(*owned);
  const auto bonuses = names.empty() ? 0 : builder.CreateVectorOfStrings(names);
  return create(builder, name, static_cast<std::uint32_t>(owned->level()), bonuses);
}

auto saveItems(FlatBufferBuilder& builder, std::span<const HeroState::Item> items) {
  std::vector<Offset<saved::ItemSaveData>> stored;
  for (const HeroState::Item& item : items) {
    stored.push_back(saveOwned<ItemDefinition>(builder, item.get(), &saved::CreateItemSaveData));
  }
  return builder.CreateVector(stored);
}

HeroState::Item restoreItem(const saved::ItemSaveData& stored) {
  const auto* definition =
      GameParams::getItemDefinition(flatbuffers::GetString(stored.Definition()));
  if (!definition) return nullptr;
  return std::make_shared<ItemInstance>(definition, bonusesOf(stored),
                                        static_cast<int>(stored.Level()));
}

template <class List>
std::vector<HeroState::Item> restoreItems(const List* stored) {
  std::vector<HeroState::Item> items;
  for (const saved::ItemSaveData* item : saved::each(stored)) {
    if (HeroState::Item restored = restoreItem(*item)) items.push_back(std::move(restored));
  }
  return items;
}

}  // namespace

HeroState::HeroState(const HeroDefinition& definition, int level)
    : _definition(&definition), _level(level) {
  for (const SavedStat& stat : savedStats) {
    _stats.emplace(stat.type, Stat(stat.type, stat.startingValue));
  }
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

Offset<saved::HeroSaveData> HeroState::serialize(FlatBufferBuilder& builder) const {
  std::vector<Offset<saved::StatSaveData>> stats;
  for (const SavedStat& stat : savedStats) stats.push_back(_stats.at(stat.type).serialize(builder));
  const auto items = saveItems(builder, _items);
  const auto trinkets = _trinkets.empty() ? 0 : saveItems(builder, _trinkets);
  const auto woes = _woesTrinkets.empty() ? 0 : saveItems(builder, _woesTrinkets);
  std::vector<Offset<saved::AbilitySaveData>> abilities;
  for (int slot = 0; slot < ABILITY_COUNT; ++slot) {
    abilities.push_back(saveOwned<Ability>(builder, _abilityCaster.getAbility(slot),
                                           &saved::CreateAbilitySaveData));
  }
  const auto caster = saved::CreateAbilityCasterSaveDataDirect(builder, &abilities);

  Builder table(builder);
  table.add_Type(static_cast<std::uint32_t>(getType()));
  table.add_Level(static_cast<std::uint32_t>(_level));
  table.add_Xp(static_cast<std::uint32_t>(_xp));
  for (std::size_t i = 0; i < stats.size(); ++i) (table.*savedStats[i].add)(stats[i]);
  table.add_Health(_health);
  table.add_Mana(_mana);
  table.add_Items(items);
  table.add_Trinkets(trinkets);
  table.add_WoesTrinkets(woes);
  table.add_AbilityCaster(caster);
  return table.Finish();
}

void HeroState::deserialize(const saved::HeroSaveData& data) {
  _level = static_cast<int>(data.Level());
  _xp = static_cast<int>(data.Xp());
  for (int i = 0; i < static_cast<int>(std::size(savedStats)); ++i) {
    const saved::StatSaveData* stat = (data.*savedStats[i].get)();
    if (stat) {
      _stats[savedStats[i].type].deserialize(*stat);
    } else if (i < requiredStats) {
      throw std::runtime_error("the saved hero lacks a stat");
    }
  }
  _health = data.Health();
  _mana = data.Mana();
  const auto* items = data.Items();
  if (!items || items->size() != ITEM_COUNT) throw std::runtime_error("the saved hero lacks items");
  for (int i = 0; i < ITEM_COUNT; ++i) _items[i] = restoreItem(*items->Get(i));
  _trinkets = restoreItems(data.Trinkets());
  _woesTrinkets = restoreItems(data.WoesTrinkets());

  const auto* abilities = data.AbilityCaster() ? data.AbilityCaster()->Abilities() : nullptr;
  const int count = abilities ? static_cast<int>(abilities->size()) : 0;
  if (count != ABILITY_COUNT) {
    throw std::runtime_error(
        "AbilityCaster::deserialize mismatch between stored abilities length (" +
        std::to_string(count) + ") and abilities array length (" + std::to_string(ABILITY_COUNT) +
        ")");
  }
  for (int slot = 0; slot < count; ++slot) {
    const saved::AbilitySaveData& stored = *abilities->Get(slot);
    const Ability* ability =
        GameParams::getAbilityDefinition(flatbuffers::GetString(stored.Definition()));
    if (!ability) continue;
    setAbility(slot, std::make_shared<HeroAbilityInstance>(ability, bonusesOf(stored),
                                                           static_cast<int>(stored.Level()), slot));
  }
}

}  // namespace N_game
