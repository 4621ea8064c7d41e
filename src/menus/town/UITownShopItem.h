#pragma once

#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "heroes/items/ItemInstance.h"

namespace N_game {

class LootTableDefinition;

// A place on a shop's shelf, with what is for sale there.
class UITownShopItem final : public engine::Component {
 public:
  static void describe(engine::Describe<UITownShopItem>&);

  void initialize(bool isUnlocked);  // with something new
  void reset();                      // empty
  void toggleSelection();
  void unlockSlot();
  void showUnlockableState();  // is the next to be unlocked
  void purchaseSlot();

  const std::shared_ptr<ItemInstance>& getItemInstance() const { return _item; }
  int shopCost() const { return _item ? _item->definition()->shopCost : 0; }
  int costToUnlockSlot() const { return _costToUnlockSlot; }
  bool unlocked() const { return _unlocked; }
  bool purchased() const { return _purchased; }

 private:
  void fill();

  // Authored
  engine::Ref<engine::Animator> _slotAnimator;      // "Fill", "Unlockable", "Purchased", "Selected"
  const LootTableDefinition* _lootTable = nullptr;  // has something for every hero
  engine::Ref<engine::SceneObject> _itemAnchor;
  engine::Ref<engine::TextRenderer> _priceText;
  int _costToUnlockSlot = 0;

  // Running
  std::shared_ptr<ItemInstance> _item;
  bool _unlocked = false;
  bool _purchased = false;
};

}  // namespace N_game
