#include "app/events/GameEventDispatcher.h"
#include "heroes/actions/Action.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"

namespace N_game {
namespace {

// Offers an item to the player.
class GrantItemAction final : public Action {
 public:
  static void describe(engine::Describe<GrantItemAction>& type) {
    type.base<Action>().required("item", &GrantItemAction::_item);
  }

  void trigger(BoardEventContext&) const override {
    const auto item = std::make_shared<ItemInstance>(_item, ItemInstance::BonusProperties{}, 0);
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_LootRecieved,
        LootRecievedData{.item = item, .source = E_LootReceivedSources::GrantItemAction});
  }

 private:
  const ItemDefinition* _item = nullptr;
};
const engine::Registered<GrantItemAction> registered{"GrantItemAction"};

}  // namespace
}  // namespace N_game
