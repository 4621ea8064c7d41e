#include "heroes/items/ItemDefinition.h"

#include "app/texts/DKStringTable.h"
#include "board/events/Condition.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/actions/actors/AddStatModifierAction.h"

namespace N_game {
namespace {

const engine::Registered<ItemDefinition> registered{"ItemDefinition"};

std::string itemText(const std::string& id) {
  return DKStringTable::getEntry(E_StringTable::Game, id);
}

}  // namespace

void ArmorPiece::describe(engine::Describe<ArmorPiece>& type) {
  type.required("nodeName", &ArmorPiece::nodeName).required("frameIndex", &ArmorPiece::frameIndex);
}

void IntContextEntry::describe(engine::Describe<IntContextEntry>& type) {
  type.required("id", &IntContextEntry::id).required("value", &IntContextEntry::value);
}

void BloomChanceData::describe(engine::Describe<BloomChanceData>& type) {
  using Self = BloomChanceData;
  type.required("type", &Self::type)
      .required("bloomAddTriggerBlockAction", &Self::bloomAddTriggerBlockAction)
      .required("bloomsPerTenSprouts", &Self::bloomsPerTenSprouts)
      .field("bloomsPer_Denominator", &Self::bloomsPer_Denominator)
      .field("sproutFrameIndex", &Self::sproutFrameIndex);
}

void ItemDefinition::describe(engine::Describe<ItemDefinition>& type) {
  using Self = ItemDefinition;
  type.base<engine::Asset>()
      .field("heroType", &Self::heroType)
      .required("type", &Self::type)
      .field("isWoeTrinket", &Self::isWoeTrinket)
      .required("assetIndex", &Self::assetIndex)
      .field("playerFacingName", &Self::_playerFacingName)
      .field("playerFacingDescription", &Self::_playerFacingDescription)
      .field("stringVariableID", &Self::stringVariableID)
      .field("playerFacingFlavorText", &Self::_playerFacingFlavorText)
      .field("shopCost", &Self::shopCost)
      .field("trinketSellValue", &Self::trinketSellValue)
      .field("addStatModifierAction", &Self::addStatModifierAction)
      .field("intContextEntries", &Self::intContextEntries)
      .field("equipTriggerBlock", &Self::equipTriggerBlock)
      .field("bloomData", &Self::bloomData)
      .field("equipActions", &Self::equipActions)
      .field("unequipActions", &Self::unequipActions)
      .field("armorPieces", &Self::armorPieces)
      .field("weaponModelPrefab", &Self::weaponModelPrefab)
      .field("lootChestPrefab", &Self::lootChestPrefab)
      .field("picture", &Self::picture)
      .field("UIPrefabScaleNew", &Self::UIPrefabScaleNew)
      .field("UIPrefabScaleSlot", &Self::UIPrefabScaleSlot)
      .check<&Self::check>();
}

void ItemDefinition::check(const engine::Value& where) const {
  if (type <= E_Type::INVALID || type >= E_Type::COUNT)
    where.fail("an item is armor, weapon or trinket");
  if (isWoeTrinket && type != E_Type::Trinket) where.fail("only trinkets are woes");
  for (const Stat::E_Type stat : {Stat::E_Type::MaxHealth, Stat::E_Type::MaxMana}) {
    const StatModifier* change =
        addStatModifierAction ? addStatModifierAction->getModifierForStat(stat) : nullptr;
    if (!change || change->shouldSkipEventTriggering()) continue;
    where.fail("whoever puts it on tells of its health and mana: set shouldSkipEventTriggering");
  }
}

std::string ItemDefinition::playerFacingName() const { return itemText(_playerFacingName); }
std::string ItemDefinition::playerFacingDescription() const {
  return itemText(_playerFacingDescription);
}
std::string ItemDefinition::playerFacingFlavorText() const {
  return itemText(_playerFacingFlavorText);
}

void ItemDefinition::getStats(std::vector<const Stat*>& stats) const {
  if (addStatModifierAction) addStatModifierAction->getStats(stats);
  for (const Trigger& trigger : equipTriggerBlock.triggers) {
    for (const Action* action : trigger.actions) action->getStats(stats);
  }
  for (const auto& [condition, action] : equipActions) action->getStats(stats);
  if (bloomData) bloomData->bloomAddTriggerBlockAction->getStats(stats);
}

engine::SceneObject* ItemDefinition::makePicture(engine::SceneObject& parent) const {
  if (!lootChestPrefab) return nullptr;
  engine::SceneObject& shown = engine::current().instantiate(*lootChestPrefab, &parent);
  auto* sprite = shown.getInChildren<engine::SpriteRenderer>(true);
  if (picture && sprite) sprite->setPicture(picture);
  return &shown;
}

}  // namespace N_game
