#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/ObjectMan.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "heroes/items/LootEvents.h"
#include "hud/runmenus/LootOffer.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "run/profile/Profile.h"
#include "services/analytics/DuskbannerTracker.h"

namespace N_game {
namespace {

// Offers armor or a weapon beside the one that the hero has on.
class UIItemEquipMenu final : public LootOffer {
 public:
  static void describe(engine::Describe<UIItemEquipMenu>& type) {
    using Self = UIItemEquipMenu;
    type.base<LootOffer>()
        .required("itemType", &Self::_itemType)
        .required("newItemInfo", &Self::_newItemInfo)
        .required("slot1ItemInfo", &Self::_slot1ItemInfo)
        .method("equipNewItem", &Self::equipNewItem)
        .method("leaveNewItem", &Self::leaveNewItem);
  }

 protected:
  void onEnabled() override {
    LootOffer::onEnabled();
    events().join<&UIItemEquipMenu::tryOpenMenu>(E_UIEvent::LootPopupRequestedItem, this);
  }
  void showTexts() override;
  bool isFor(const LootRecievedData& loot) const override {
    return loot.item && loot.item->definition()->type == _itemType;
  }
  bool hasOffer() const override { return _newItem != nullptr; }
  void initialize(const LootRecievedData& loot) override;

 private:
  void tryOpenMenu();
  void equipNewItem();
  void leaveNewItem();
  void closeMenu(bool wasItemEquipped);

  // Authored
  ItemDefinition::E_Type _itemType = ItemDefinition::E_Type::INVALID;  // armor or weapons
  engine::Ref<UILootDropDetailsInfo> _newItemInfo;
  engine::Ref<UILootDropDetailsInfo> _slot1ItemInfo;

  // Running
  HeroState::Item _prevItem;
  HeroState::Item _newItem;  // none: there is nothing to choose
};
const engine::Registered<UIItemEquipMenu> registered{"UIItemEquipMenu"};

void UIItemEquipMenu::initialize(const LootRecievedData& loot) {
  _newItem = loot.item;
  _prevItem = ObjectMan::getHeroState()->getItem(_itemType);
  Profile::singleton()->setLastItemDrop(*_newItem);
  showTexts();
  if (loot.source != E_LootReceivedSources::LootChest) tryOpenMenu();  // a chest opens first
}

void UIItemEquipMenu::showTexts() {
  if (!_newItem) return;
  showDropGold(_newItem->dropGoldValue());
  _newItemInfo->initializeItem(_newItem, true, _prevItem.get());
  _slot1ItemInfo->initializeItem(_prevItem, false);
}

void UIItemEquipMenu::tryOpenMenu() {
  if (_newItem) openMenu();
}

void UIItemEquipMenu::equipNewItem() {
  if (!isWaiting() || isAimingAtScreen()) return;
  HeroState& hero = *ObjectMan::getHeroState();
  hero.setItem(_newItem, false, -1);
  _slot1ItemInfo->initializeItem(_newItem, false);
  if (HeroModel* model = ObjectMan::getHeroModel()) hero.initializeHeroModel(*model);
  playEquipSound();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ItemSlotted, ItemSlottedData{_newItem});
  Profile::singleton()->clearItemSoldStreak();
  closeMenu(true);
}

void UIItemEquipMenu::leaveNewItem() {
  if (!isWaiting()) return;
  grantDropGold();
  closeMenu(false);
}

void UIItemEquipMenu::closeMenu(bool wasItemEquipped) {
  const bool isArmor = _itemType == ItemDefinition::E_Type::Armor;
  DuskbannerTracker::post(
      {isArmor ? E_TrackerEvent::ArmorDrop : E_TrackerEvent::WeaponDrop,
       {wasItemEquipped ? 0 : 1},
       {_prevItem ? _prevItem->definition()->name() : "EMPTY", _newItem->definition()->name()}});
  _newItem = nullptr;
  menu().closeMenu();
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestLooted);
}

}  // namespace
}  // namespace N_game
