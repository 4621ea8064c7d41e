// The hero in the slot's save.
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/OwnedRecord.h"

namespace N_game {

namespace saved = N_saveData;
using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;

auto HeroState::savedFields() {
  using Type = Stat::E_Type;
  // clang-format off
  return saved::fields<saved::HeroSaveData>(
      SAVED(Level, _level),
      SAVED(Xp, _xp),
      SAVED(Health, _health),
      SAVED(Mana, _mana),
      SAVED(MaxHealth, _stats.at(Type::MaxHealth)).required(),
      SAVED(MaxMana, _stats.at(Type::MaxMana)).required(),
      SAVED(AttackPower, _stats.at(Type::AttackPower)).required(),
      SAVED(Defense, _stats.at(Type::Defense)).required(),
      SAVED(LifeStealPercentage, _stats.at(Type::LifeStealPercentage)).required(),
      SAVED(EvasionPercentage, _stats.at(Type::EvasionPercentage)).required(),
      SAVED(Dodge, _stats.at(Type::Dodge)).required(),
      SAVED(Invulnerability, _stats.at(Type::Invulnerability)).required(),
      SAVED(LootRareBoost, _stats.at(Type::LootRareBoost)),
      SAVED(LootLegendaryBoost, _stats.at(Type::LootLegendaryBoost)),
      SAVED(LootLevelBoost, _stats.at(Type::LootLevelBoost)),
      SAVED(PoisonResist, _stats.at(Type::PoisonResistance)),
      SAVED(BleedResist, _stats.at(Type::BleedResistance)),
      SAVED(ShockResist, _stats.at(Type::ShockResistance)),
      SAVED(PoisonMultiplier, _stats.at(Type::PoisonMultiplier)),
      SAVED(BleedMultiplier, _stats.at(Type::BleedMultiplier)),
      SAVED(ShockMultiplier, _stats.at(Type::ShockMultiplier)),
      SAVED(RegenMultiplier, _stats.at(Type::RegenMultiplier)),
      SAVED(ManaburnMultiplier, _stats.at(Type::ManaburnMultiplier)),
      SAVED(GoldMultiplier, _stats.at(Type::GoldMultiplier)),
      SAVED(ThornsMultiplier, _stats.at(Type::ThornsMultiplier)));
  // clang-format on
}

namespace {

template <class List>
auto saveItems(FlatBufferBuilder& builder, const List& items) {
  std::vector<ItemRecord> records;
  for (const HeroState::Item& item : items) records.emplace_back(item.get());
  return saved::store<Offset<flatbuffers::Vector<Offset<saved::ItemSaveData>>>>(builder, records);
}

HeroState::Item itemOf(const ItemRecord& record) {
  if (!record.definition) return nullptr;
  return std::make_shared<ItemInstance>(record.definition, record.bonusProperties, record.level);
}

template <class List>
std::vector<HeroState::Item> restoreItems(const List* stored) {
  std::vector<ItemRecord> records;
  saved::restore(stored, records);
  std::vector<HeroState::Item> items;
  for (const ItemRecord& record : records) {
    if (record.definition) items.push_back(itemOf(record));
  }
  return items;
}

}  // namespace

Offset<saved::HeroSaveData> HeroState::serialize(FlatBufferBuilder& builder) const {
  const auto items = saveItems(builder, _items);
  const auto trinkets = _trinkets.empty() ? 0 : saveItems(builder, _trinkets);
  const auto woes = _woesTrinkets.empty() ? 0 : saveItems(builder, _woesTrinkets);
  const auto caster = _abilityCaster.serialize(builder);
  auto table = savedFields().begin(builder, *this);
  table.add_Type(static_cast<std::uint32_t>(getType()));
  table.add_Items(items);
  table.add_Trinkets(trinkets);
  table.add_WoesTrinkets(woes);
  table.add_AbilityCaster(caster);
  return table.Finish();
}

void HeroState::deserialize(const saved::HeroSaveData& data) {
  savedFields().read(data, *this);
  std::vector<ItemRecord> items;
  saved::restore(data.Items(), items);
  if (items.size() < ITEM_COUNT) throw SaveError("the hero lacks armor or weapon");
  for (int i = 0; i < ITEM_COUNT; ++i) _items[i] = itemOf(items[i]);
  _trinkets = restoreItems(data.Trinkets());
  _woesTrinkets = restoreItems(data.WoesTrinkets());
  if (!data.AbilityCaster()) throw SaveError("the hero lacks the abilities");
  _abilityCaster.deserialize(*data.AbilityCaster());
  followMaximums();
}

}  // namespace N_game
