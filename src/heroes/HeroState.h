#pragma once

#include <map>

#include "heroes/HeroDefinition.h"
#include "heroes/IDamageable.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/items/ItemDefinition.h"
#include "heroes/stats/IStatCollection.h"

namespace N_saveData {
struct HeroSaveData;
}

namespace N_game {

class HeroModel;
class ItemInstance;
struct ActorStatModifiedData;
enum class E_Source : int;
struct StartingHeroLoadout;

// The hero through a run: level, health, stats, equipment and abilities.
class HeroState final : public engine::Living, public IStatCollection, public IDamageable {
 public:
  static constexpr int ABILITY_COUNT = 2;
  static constexpr int ITEM_COUNT = 2;
  static constexpr int ARMOR_INDEX = 0;
  static constexpr int WEAPON_INDEX = 1;
  using Item = std::shared_ptr<ItemInstance>;

  HeroState(const HeroDefinition& definition, int level);
  void enter(BoardActor& actor);  // the hero takes part in the board as this actor from now on
  void equip(const StartingHeroLoadout& loadout);  // for a new run

  const HeroDefinition& definition() const { return *_definition; }
  E_Hero getType() const { return _definition->type; }
  int level() const { return _level; }
  int xp() const { return _xp; }  // of the whole run
  int xpTowardNextLevel() const;
  int requiredXpForNextLevel() const { return requiredXpAt(_level); }
  void modifyXp(int xp, E_Source source, int sourcePegIndex);  // at most one level at a time
  void setLevel(int level);
  float health() const { return _health; }
  float mana() const { return _mana; }
  float maxHealth() const { return getStatValue(Stat::E_Type::MaxHealth); }
  float maxMana() const { return getStatValue(Stat::E_Type::MaxMana); }
  static int multiplyGold(int value);  // a lucky hero gets more

  bool isAlive() const override { return true; }  // the application announces a hero's death
  void takeDamage(const DamageInfo& info) override;
  void takeHeal(const HealInfo& info) override;
  // Exactly these changes. Hits and the like go by way of the hero's actor, where rules and thorns
  // count. At zero health the application is told.
  void modifyHealth(const DamageInfo& change);
  void modifyMana(const ManaInfo& change);

  using IStatCollection::getStat;
  const Stat* getStat(Stat::E_Type type) const override;
  float getStatValue(Stat::E_Type type) const override;
  float goldMultiplier() const;  // with its fractions
  float getMaxDamageThreat() const { return getStatValue(Stat::E_Type::AttackPower); }

  ItemInstance* getCurrentArmor() const { return _items[ARMOR_INDEX].get(); }
  ItemInstance* getCurrentWeapon() const { return _items[WEAPON_INDEX].get(); }
  const Item& getItem(ItemDefinition::E_Type type) const {  // armor or weapon
    return _items[type == ItemDefinition::E_Type::Armor ? ARMOR_INDEX : WEAPON_INDEX];
  }
  const std::vector<Item>& getTrinkets() const { return _trinkets; }
  const std::vector<Item>& getWoeTrinkets() const { return _woesTrinkets; }
  bool hasIdenticalItem(const ItemInstance& item) const;
  bool hasIdenticalTrinket(const ItemDefinition* trinket) const;
  // A trinket goes to the end of its list, or to that place in it.
  void setItem(Item item, bool quietMode, int trinketInsertIndex);
  void removeTrinket(const ItemDefinition* trinket);  // the first of these
  void removeTrinketAt(int index);
  AbilityCaster* abilityCaster() { return &_abilityCaster; }
  // By the button, which the player may have swapped
  AbilityInstance* getAbility(int index) const;
  void setAbility(int index, std::shared_ptr<AbilityInstance> ability);
  bool hasAbility(const Ability* definition) const;
  void initializeHeroModel(HeroModel& model) const;  // puts on what the hero wears

  flatbuffers::Offset<N_saveData::HeroSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::HeroSaveData& saved);  // throws when something is missing

 private:
  static auto savedFields();

  static int requiredXpAt(int level);
  void followMaximums();
  void announceMaximum(Stat::E_Type type, float previousValue);
  void onActorStatModified(const ActorStatModifiedData& change);
  void onRoundEnding();

  const HeroDefinition* _definition;
  int _level;
  int _xp = 0;
  std::map<Stat::E_Type, Stat> _stats;
  float _health = 0;
  float _mana = 0;
  std::array<Item, ITEM_COUNT> _items;
  std::vector<Item> _trinkets;
  std::vector<Item> _woesTrinkets;
  HeroAbilityCaster _abilityCaster{ABILITY_COUNT};
  engine::Ref<BoardActor> _actor;
  float _followedMaxHealth = 0;  // that health has grown with
  float _followedMaxMana = 0;
  Subscriptions _events;
};

}  // namespace N_game
