#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/ObjectMan.h"
#include "heroes/HeroState.h"
#include "heroes/items/LootEvents.h"
#include "menus/front/UIListMenu.h"

namespace N_game {
namespace {

// Offers the hero a trinket.
class UITrinketEquipMenu final : public engine::Component {
 public:
  static void describe(engine::Describe<UITrinketEquipMenu>& type) {
    type.base<engine::Component>()
        .required("menu", &UITrinketEquipMenu::_menu)
        .method("confirm", &UITrinketEquipMenu::confirm)
        .method("dropTrinket", &UITrinketEquipMenu::dropTrinket);
  }

 protected:
  void onCreated() override {
    _menu->panel().exitCompletedListeners().add(
        engine::Delegate<>::to<&UITrinketEquipMenu::onClosed>(this));
  }
  void onEnabled() override {
    _events.join<&UITrinketEquipMenu::onLootRecieved>(E_GameEvent::EGE_LootRecieved, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onLootRecieved(const LootRecievedData& loot) {
    const ItemInstance* item = loot.item.get();
    if (!item || item->definition()->type != ItemDefinition::E_Type::Trinket) return;
    _trinket = std::make_shared<ItemInstance>(*item);
    _isTaken = false;
    _menu->openMenu();
  }

  void confirm() {
    if (!_menu->isOpen()) return;
    _isTaken = true;
    ObjectMan::getHeroState()->setItem(_trinket, false, -1);
    _menu->closeMenu();
  }
  void dropTrinket() { _menu->closeMenu(); }

  void onClosed() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_TrinketItemAccepted);
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestLooted, _isTaken);
  }

  engine::Ref<UIListMenu> _menu;
  std::shared_ptr<ItemInstance> _trinket;
  bool _isTaken = false;
  Subscriptions _events;
};
const engine::Registered<UITrinketEquipMenu> registered{"UITrinketEquipMenu"};

}  // namespace
}  // namespace N_game
