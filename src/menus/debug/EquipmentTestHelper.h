#pragma once

#include "engine/text/TextRenderer.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemInstance.h"

namespace N_game {

class GameDefinition;

// Dresses the hero at play in anything that the game has, one after the other.
class EquipmentTestHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<EquipmentTestHelper>&);

  void toggleMenu() { _menuOpen = !_menuOpen; }
  void equipNextArmor() { equipNextItem(ItemDefinition::E_Type::Armor, _armor); }
  void equipNextWeapon() { equipNextItem(ItemDefinition::E_Type::Weapon, _weapon); }
  void equipNextSkill(int slotIndex);
  void applyBonusProperty(E_BonusPropertyType type, int skillSlot);
  void cycleTrinket(int direction);
  void equipSelectedTrinket();

 protected:
  void onFrame(float) override;

 private:
  struct Slot {
    int index = -1;  // in the game's list; -1: none yet
    int bonusPropertyIndex = -1;
    Owned::BonusProperties bonusProperties;
  };

  void equipNextItem(ItemDefinition::E_Type type, Slot& slot);
  void equipItem(const std::shared_ptr<ItemInstance>& item) const;
  void equipAgain(const Slot& slot) const;
  void equipSkill(int slotIndex) const;
  void refresh() const;

  // Authored
  const GameDefinition* _gameDefinition = nullptr;
  engine::Ref<engine::TextRenderer> _overview;

  // Running
  Slot _armor, _weapon, _skills[2];
  int _indexOfLastHighlightedTrinket = -1;
  bool _menuOpen = false;
};

}  // namespace N_game
