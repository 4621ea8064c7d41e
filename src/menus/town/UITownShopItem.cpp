#include "menus/town/UITownShopItem.h"

#include "board/ObjectMan.h"
#include "engine/draw/Drawable.h"
#include "heroes/HeroState.h"
#include "heroes/items/LootTableDefinition.h"

namespace N_game {
namespace {

const engine::Registered<UITownShopItem> registered{"UITownShopItem"};

}  // namespace

void UITownShopItem::describe(engine::Describe<UITownShopItem>& type) {
  using Self = UITownShopItem;
  type.base<engine::Component>()
      .required("slotAnimator", &Self::_slotAnimator)
      .required("lootTable", &Self::_lootTable)
      .required("itemAnchor", &Self::_itemAnchor)
      .required("priceText", &Self::_priceText)
      .field("costToUnlockSlot", &Self::_costToUnlockSlot);
}

void UITownShopItem::initialize(bool isUnlocked) {
  _item = _lootTable->getLootFromTable(ObjectMan::getHeroState()->getType()).itemInstance;
  engine::SceneObject* picture = _item ? _item->definition()->makePicture(*_itemAnchor) : nullptr;
  if (picture) {
    picture->setLayerOfAll(object().layer());
    for (auto* drawable : picture->getAllInChildren<engine::Drawable>(true)) {
      drawable->setSortingLayer("town-building-middle");
    }
  }
  _unlocked = isUnlocked;
  if (isUnlocked) return fill();
  _priceText->setText("$" + std::to_string(_costToUnlockSlot));
}

void UITownShopItem::reset() {
  const std::vector<engine::SceneObject*> shown = _itemAnchor->children();
  for (auto it = shown.rbegin(); it != shown.rend(); ++it) (*it)->destroyNow();
  _purchased = false;
}

void UITownShopItem::fill() {
  _priceText->setText("$" + std::to_string(shopCost()));
  _slotAnimator->setTrigger("Fill");
}

void UITownShopItem::toggleSelection() {
  _slotAnimator->setBool("Selected", !_slotAnimator->getBool("Selected"));
}

void UITownShopItem::unlockSlot() {
  _unlocked = true;
  fill();
}

void UITownShopItem::showUnlockableState() { _slotAnimator->setTrigger("Unlockable"); }

void UITownShopItem::purchaseSlot() {
  _purchased = true;
  _slotAnimator->setTrigger("Purchased");
}

}  // namespace N_game
