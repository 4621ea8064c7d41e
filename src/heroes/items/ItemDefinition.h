#pragma once

#include "app/texts/TextId.h"
#include "board/BoardActor.h"
#include "heroes/E_Hero.h"
#include "heroes/abilities/Ability.h"

namespace engine {
class Picture;
}

namespace N_game {

class AddStatModifierAction;

// A frame that a piece of armour shows on the hero.
struct ArmorPiece {
  static void describe(engine::Describe<ArmorPiece>&);

  std::string nodeName;  // its path below the hero's model
  int frameIndex = 0;
};

struct IntContextEntry {
  static void describe(engine::Describe<IntContextEntry>&);

  ContextKey id;
  int value = 0;
};

// What a dryad's armour makes of her sprouts.
struct BloomChanceData {
  static void describe(engine::Describe<BloomChanceData>&);

  E_BloomType type = E_BloomType::INVALID;
  const Action* bloomAddTriggerBlockAction = nullptr;
  int bloomsPerTenSprouts = 0;
  int bloomsPer_Denominator = 10;
  int sproutFrameIndex = 0;
};

// A piece of armour, a weapon or a trinket: what it does to the hero who has it on, and its looks.
class ItemDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<ItemDefinition>&);

  ENGINE_MEMBER_ENUM(E_Type, int, INVALID = -1, Armor, Weapon, Trinket, COUNT)

  std::string playerFacingName() const;
  std::string playerFacingDescription() const;  // its figures are still to be filled in
  std::string playerFacingFlavorText() const;
  void getStats(std::vector<const Stat*>& stats) const;  // the amounts that it works with
  // Shows it below an object: in a chest, or on a card.
  engine::SceneObject* makePicture(engine::SceneObject& parent) const;

  E_Hero heroType = E_Hero::EH_INVALID;  // everyone
  E_Type type = E_Type::Armor;
  int assetIndex = 0;            // names it on the leaderboards
  bool isWoeTrinket = false;     // of the wheel of woes
  std::string stringVariableID;  // of the amount that stands for "^" in the description
  int shopCost = 0;
  int trinketSellValue = 1000;

  const AddStatModifierAction* addStatModifierAction = nullptr;
  std::vector<IntContextEntry> intContextEntries;  // of the hero; the description may show them
  TriggerBlock equipTriggerBlock;
  std::vector<Ability::ConditionalAction> equipActions;
  std::vector<Ability::ConditionalAction> unequipActions;
  std::optional<BloomChanceData> bloomData;

  std::vector<ArmorPiece> armorPieces;
  const engine::Template* weaponModelPrefab = nullptr;
  const engine::Template* lootChestPrefab = nullptr;
  const engine::Picture* picture = nullptr;  // for both of them to show
  float UIPrefabScaleNew = 0.75f;
  float UIPrefabScaleSlot = 0.7f;

 private:
  void check(const engine::Value& where) const;

  TextId _playerFacingName;
  TextId _playerFacingDescription;
  TextId _playerFacingFlavorText;
};

}  // namespace N_game
