#include "menus/town/UITownShopMenu.h"

#include "app/events/GameEventDispatcher.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "menus/town/UITownMenu.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

const engine::Registered<UITownShopMenu> registered{"UITownShopMenu"};

void refuse() {
  AudioMan& audio = *AudioMan::singleton();
  audio.playSFXClip(audio.unavailableClip(), 1, 1, 1, false);
}

}  // namespace

void UITownShopMenu::describe(engine::Describe<UITownShopMenu>& type) {
  using Self = UITownShopMenu;
  type.base<engine::Component>()
      .required("slots", &Self::_slots)
      .required("shopExteriorAnimator", &Self::_shopExteriorAnimator)
      .required("cameraAnimator", &Self::_cameraAnimator)
      .required("details", &Self::_details)
      .required("detailsAnimator", &Self::_detailsAnimator)
      .required("detailsPrice", &Self::_detailsPrice)
      .required("townMenu", &Self::_townMenu)
      .field("costToUnlockShop", &Self::_costToUnlockShop)
      .required("repairPrompt", &Self::_repairPrompt)
      .required("enterPrompt", &Self::_enterPrompt)
      .required("costToBribe", &Self::_costToBribe)
      .required("bribeGO", &Self::_bribeGO)
      .field("armorEquipSound", &Self::_armorEquipSound)
      .field("weaponEquipSound", &Self::_weaponEquipSound)
      .method("press", &Self::press)
      .method("tryBuyItem", &Self::tryBuyItem)
      .method("tryUpgrade", &Self::tryUpgrade)
      .method("exitShop", &Self::exitShop)
      .check<&Self::check>();
}

void UITownShopMenu::check(const engine::Value& where) const {
  if (_slots.empty()) where.fail("the shelf needs a place");
}

// --- The shop

ShopUnlockData& UITownShopMenu::unlockData() const {
  return Profile::singleton()->shopUnlockData(_shopIndex, static_cast<int>(_slots.size()));
}

void UITownShopMenu::initialize(int shopIndex) {
  _shopIndex = shopIndex;
  unlockShop();
  _repairPrompt->setActive(false);
  togglePrompt(false);  // until the hero is there
}

void UITownShopMenu::unlockShop() {
  _unlocked = true;
  unlockData().shopUnlocked = true;
  _shopExteriorAnimator->setBool("Repaired", true);
  togglePrompt(true);
}

void UITownShopMenu::togglePrompt(bool active) const {
  (_unlocked ? _enterPrompt : _repairPrompt)->setActive(active);
}

void UITownShopMenu::initializeItems() {
  if (std::exchange(_itemsSet, true)) return;
  const std::vector<bool>& areUnlocked = unlockData().slotsUnlocked;
  int next = 0;  // after the last one that is unlocked
  for (int i = 0; i < std::ssize(_slots); ++i) {
    _slots[i]->initialize(areUnlocked[i]);
    if (areUnlocked[i]) next = i + 1;
  }
  if (next > 0) showWhatIsNext(next);
}

void UITownShopMenu::showWhatIsNext(int index) const {
  if (index < std::ssize(_slots)) {
    _slots[index]->showUnlockableState();
  } else {
    _bribeGO->setActive(true);
  }
}

void UITownShopMenu::enterShop() {
  setNewSelection(0);
  _shopExteriorAnimator->setTrigger("Open");
  _cameraAnimator->setBool("ZoomedIn", true);
  _hasFocus = true;
  _focusDelayTimer = 0;
  togglePrompt(false);
}

void UITownShopMenu::exitShop() {
  if (!isListening()) return;
  selected().toggleSelection();
  _shopExteriorAnimator->setTrigger("Close");
  _cameraAnimator->setBool("ZoomedIn", false);
  _hasFocus = false;
  _townMenu->giveFocusToTownMenu();
  togglePrompt(true);
}

void UITownShopMenu::onFrame(float time) {
  _focusDelayTimer += time;
  if (!isListening()) return;
  if (Control::getActionStarted("MenuNavigate")) {
    const float way = Control::get2DAction("MenuNavigate").y;
    if (way != 0) selectNextItem(way > 0 ? -1 : 1);
  } else if (Control::getActionStarted("MenuConfirm")) {
    tryBuyItem();
  } else if (Control::getActionStarted("MenuCancel")) {
    AudioMan::playBackClip();
    exitShop();
  } else if (Control::getActionStarted("MenuButton2")) {
    tryUpgrade();
  }
}

// --- The shelf

void UITownShopMenu::setNewSelection(int index) {
  _selectionIndex = index;
  selected().toggleSelection();
  showDetails(selected().purchased() ? "Purchased" : "Fill");
}

void UITownShopMenu::showDetails(const char* trigger) const {
  _details->initializeItem(selected().getItemInstance(), true);
  _detailsAnimator->setTrigger(trigger);
  _detailsPrice->setText("$" + std::to_string(selected().shopCost()));
}

void UITownShopMenu::selectNextItem(int delta) {
  const int last = static_cast<int>(_slots.size()) - 1;
  const int target = std::clamp(_selectionIndex + delta, 0, last);
  if (target == _selectionIndex || !_slots[target]->unlocked()) return;
  selected().toggleSelection();
  setNewSelection(target);
}

void UITownShopMenu::press(int index) {
  if (isListening()) selectNextItem(index - _selectionIndex);
}

bool UITownShopMenu::pay(int price) const {
  Profile& profile = *Profile::singleton();
  if (profile.loot() < price) return false;
  profile.modifyLoot(-price);
  return true;
}

void UITownShopMenu::tryBuyItem() {
  if (!isListening()) return;
  const std::shared_ptr<ItemInstance> item = selected().getItemInstance();
  if (!item || selected().purchased() || !pay(selected().shopCost())) return refuse();
  selected().purchaseSlot();
  _detailsAnimator->setTrigger("Purchased");
  HeroState& hero = *ObjectMan::getHeroState();
  hero.setItem(item, false, -1);
  if (HeroModel* model = ObjectMan::getHeroModel()) hero.initializeHeroModel(*model);
  const bool isArmor = item->definition()->type == ItemDefinition::E_Type::Armor;
  AudioMan::singleton()->playSFXClip(isArmor ? _armorEquipSound : _weaponEquipSound);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ItemSlotted, ItemSlottedData{item});
}

void UITownShopMenu::tryUpgrade() {
  if (!isListening()) return;
  if (_bribeGO->isActive()) return restock();
  for (int i = 0; i < std::ssize(_slots); ++i) {
    if (!_slots[i]->unlocked()) return unlockSlot(i);
  }
}

void UITownShopMenu::restock() {
  if (!pay(_costToBribe)) return;
  for (const auto& slot : _slots) {
    slot->reset();
    slot->initialize(true);
  }
  showDetails("Fill");
}

void UITownShopMenu::unlockSlot(int index) {
  if (!pay(_slots[index]->costToUnlockSlot())) return refuse();
  unlockData().slotsUnlocked[index] = true;
  _slots[index]->unlockSlot();
  showWhatIsNext(index + 1);
}

}  // namespace N_game
