#pragma once

#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "menus/town/UITownShopItem.h"

namespace engine {
class SoundClip;
}

namespace N_game {

class UITownMenu;
struct ShopUnlockData;

// A shop of the town: sells what is on its shelf, opens more of the shelf for gold, and when all of
// it is open, brings new things for a bribe.
class UITownShopMenu final : public engine::Component {
 public:
  static void describe(engine::Describe<UITownShopMenu>&);

  void initialize(int shopIndex);
  void initializeItems();  // once a visit
  void enterShop();
  void exitShop();
  void unlockShop();
  void togglePrompt(bool active) const;

  void setNewSelection(int index);
  void selectNextItem(int delta);
  void tryBuyItem();
  void tryUpgrade();

  int getUnlockCost() const { return _costToUnlockShop; }
  bool unlocked() const { return _unlocked; }

 protected:
  void onFrame(float time) override;

 private:
  void check(const engine::Value& where) const;
  bool isListening() const { return _hasFocus && _focusDelayTimer > _focusDelayTime; }
  void press(int index);  // to look at it
  ShopUnlockData& unlockData() const;
  UITownShopItem& selected() const { return *_slots[_selectionIndex]; }
  void showDetails(const char* trigger) const;
  void showWhatIsNext(int index) const;
  bool pay(int price) const;
  void restock();
  void unlockSlot(int index);

  // Authored
  std::vector<engine::Ref<UITownShopItem>> _slots;
  engine::Ref<engine::Animator> _shopExteriorAnimator;  // "Open", "Close", "Repaired"
  engine::Ref<engine::Animator> _cameraAnimator;        // "ZoomedIn"
  engine::Ref<UILootDropDetailsInfo> _details;
  engine::Ref<engine::Animator> _detailsAnimator;  // "Fill", "Purchased"
  engine::Ref<engine::TextRenderer> _detailsPrice;
  engine::Ref<UITownMenu> _townMenu;
  int _costToUnlockShop = 0;
  engine::Ref<engine::SceneObject> _repairPrompt;
  engine::Ref<engine::SceneObject> _enterPrompt;
  int _costToBribe = 0;
  engine::Ref<engine::SceneObject> _bribeGO;
  const engine::SoundClip* _armorEquipSound = nullptr;
  const engine::SoundClip* _weaponEquipSound = nullptr;
  float _focusDelayTime = 0.25f;  // after entering, seconds

  // Running
  int _selectionIndex = 0;
  int _shopIndex = 0;
  bool _unlocked = false;
  bool _hasFocus = false;
  bool _itemsSet = false;
  float _focusDelayTimer = 0;
};

}  // namespace N_game
