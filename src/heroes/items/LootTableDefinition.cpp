#include "heroes/items/LootTableDefinition.h"

#include "board/ObjectMan.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/BonusPropertyLibrary.h"
#include "heroes/items/ItemInstance.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/profile/ProfileRecords.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<LootTableDefinition> registered{"LootTableDefinition"};

using Kind = ItemDefinition::E_Type;

constexpr int attempts = 50;      // draws, in search of a find that is new
constexpr int lastEarlyRoom = 3;  // of a run

int boostOf(Stat::E_Type type) {
  const HeroState* hero = ObjectMan::getHeroState();
  return hero ? static_cast<int>(hero->getStatValue(type)) : 0;
}

// Not what the hero has already, or was offered last.
bool isNew(const LootObject& loot) {
  HeroState* hero = ObjectMan::getHeroState();
  const LastDrops& last = Profile::singleton()->runRecord().lastDrops;
  if (const ItemInstance* item = loot.itemInstance.get()) {
    const ItemDefinition* definition = item->definition();
    if (definition->type == Kind::Trinket) return !hero || !hero->hasIdenticalTrinket(definition);
    const ItemDefinition* before = definition->type == Kind::Armor ? last.armor : last.weapon;
    return definition != before && (!hero || !hero->hasIdenticalItem(*item));
  }
  const AbilityInstance& ability = *loot.abilityInstance;
  return ability.definition() != last.ability &&
         (!hero || !hero->abilityCaster()->hasIdenticalAbility(ability));
}

LootTableDefinition::Items ofKind(const LootTableDefinition::Items& items, Kind kind) {
  LootTableDefinition::Items some;
  std::copy_if(items.begin(), items.end(), std::back_inserter(some),
               [&](const ItemDefinition* item) { return item->type == kind; });
  return some;
}

// In the first rooms of a player's first runs, chests hold only plain things, without extras.
bool isTooEarlyForExtras() {
  const Profile& profile = *Profile::singleton();
  const MapState* map = profile.mapState();
  const bool isTreasureRoom = map && map->currentRoom() && map->currentRoom()->isTreasureRoom();
  return !RuleMan::any(&RuleDefinition::shouldForceRareGear) && profile.runCount() <= 1 &&
         profile.getCurrentLevelIndex() <= lastEarlyRoom && !isTreasureRoom &&
         !profile.isTesting() && profile.isNormalRun();
}

}  // namespace

void LootTableDefinition::RarityChanceData::describe(engine::Describe<RarityChanceData>& type) {
  using Self = RarityChanceData;
  type.required("minFloor", &Self::minFloor)
      .required("percentRareChance", &Self::percentRareChance)
      .required("percentLegendaryChance", &Self::percentLegendaryChance);
}

void LootTableDefinition::describe(engine::Describe<LootTableDefinition>& type) {
  using Self = LootTableDefinition;
  type.base<engine::Asset>()
      .field("percentChanceForRare", &Self::_percentChanceForRare)
      .field("percentChanceForLegendary", &Self::_percentChanceForLegendary)
      .field("levelBoost", &Self::_levelBoost)
      .field("rarityChanceDatas", &Self::_rarityChanceDatas)
      .field("itemDefinitions", &Self::_itemDefinitions)
      .field("abilityDefinitions", &Self::_abilityDefinitions)
      .field("hasAllAbilities", &Self::_hasAllAbilities);
}

LootObject LootTableDefinition::getLootFromTable(E_Hero heroType) const {
  Profile& profile = *Profile::singleton();
  if (profile.isPuzzle() && profile.isInBossRoom()) return {.isDailyPuzzleReward = true};
  Items items;
  std::copy_if(_itemDefinitions.begin(), _itemDefinitions.end(), std::back_inserter(items),
               [&](const ItemDefinition* item) {
                 return item->heroType == heroType || item->heroType == E_Hero::EH_INVALID;
               });
  const Abilities& known =
      _hasAllAbilities ? GameParams::definition().abilities : _abilityDefinitions;
  Abilities abilities;
  std::copy_if(known.begin(), known.end(), std::back_inserter(abilities),
               [&](const Ability* ability) { return ability->heroType == heroType; });
  if (items.empty() && abilities.empty()) return {};
  const std::shared_ptr<StatefulRandom> rng = profile.getRoomDerivedRandom();
  LootObject loot;
  for (int i = 0; i < attempts; ++i) {
    loot = tryGetLootDrop(items, abilities, *rng);
    if (isNew(loot)) break;
  }
  return loot;
}

int LootTableDefinition::dropLevel() const {
  const int deeper = GameParams::definition().enemyLevelUpDepth;
  return std::max(0, _levelBoost + RuleMan::sum(&RuleDefinition::gearLevelBoost) +
                         boostOf(Stat::E_Type::LootLevelBoost) +
                         (deeper ? Profile::singleton()->getCurrentDepth() / deeper : 0));
}

LootObject LootTableDefinition::tryGetLootDrop(const Items& items, const Abilities& abilities,
                                               StatefulRandom& rng) const {
  using Type = E_BonusPropertyType;
  if (items.empty()) return drawAbility(abilities, rng);
  if (abilities.empty()) return drawItem(items, Type::EBPT_Any, rng);
  const Items armors = ofKind(items, Kind::Armor), weapons = ofKind(items, Kind::Weapon);
  const DropWeights& weights = Profile::singleton()->runRecord().dropWeights;
  const int armor = armors.empty() ? 0 : weights.armor;
  const int weapon = weapons.empty() ? 0 : weights.weapon;
  const int drawn = rng.Range(0, armor + weapon + weights.ability);
  if (drawn < armor) return drawItem(armors, Type::EBPT_Armor, rng);
  if (drawn < armor + weapon) return drawItem(weapons, Type::EBPT_Weapon, rng);
  return drawAbility(abilities, rng);
}

// For any kind, armor gets extras for armor, and all else those for weapons.
LootObject LootTableDefinition::drawItem(const Items& items, E_BonusPropertyType type,
                                         StatefulRandom& rng) const {
  const ItemDefinition* item = items[rng.Range(0, static_cast<int>(items.size()))];
  if (type == E_BonusPropertyType::EBPT_Any) {
    type = item->type == Kind::Armor ? E_BonusPropertyType::EBPT_Armor
                                     : E_BonusPropertyType::EBPT_Weapon;
  }
  return {.itemInstance = std::make_shared<ItemInstance>(
              item, generateBonusProperties(type, nullptr, item->type, rng), dropLevel())};
}

LootObject LootTableDefinition::drawAbility(const Abilities& abilities, StatefulRandom& rng) const {
  const Ability* ability = abilities[rng.Range(0, static_cast<int>(abilities.size()))];
  const auto extras =
      generateBonusProperties(E_BonusPropertyType::EBPT_Ability, ability, Kind::INVALID, rng);
  return {.abilityInstance =
              std::make_shared<HeroAbilityInstance>(ability, extras, dropLevel(), -1)};
}

std::vector<const BonusProperty*> LootTableDefinition::generateBonusProperties(
    E_BonusPropertyType type, const Ability* abilityFilter, Kind itemType,
    StatefulRandom& rng) const {
  if (itemType == Kind::Trinket) return {};
  const int drawn = rng.Range(0, 100);
  if (isTooEarlyForExtras()) return {};
  const auto [rare, legendary] = rarityChances();
  if (drawn >= legendary + rare) return {};
  const BonusProperty* property =
      BonusPropertyLibrary::getBonusProperty(drawn < legendary, type, abilityFilter, rng);
  if (!property) return {};
  return {property};
}

std::pair<int, int> LootTableDefinition::rarityChances() const {
  int rare = _percentChanceForRare, legendary = _percentChanceForLegendary;
  for (const RarityChanceData& data : _rarityChanceDatas) {
    if (data.minFloor >= Profile::singleton()->getCurrentDepth()) continue;
    rare = data.percentRareChance;
    legendary = data.percentLegendaryChance;
  }
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    if (rule.shouldForceLegendaryGear) legendary += 100;
  });
  return {rare + boostOf(Stat::E_Type::LootRareBoost),
          legendary + boostOf(Stat::E_Type::LootLegendaryBoost)};
}

}  // namespace N_game
