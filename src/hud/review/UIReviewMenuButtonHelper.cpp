#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"

namespace N_game {
namespace {

// Shows the way to the trinket that waits to be taken.
class UIReviewMenuButtonHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIReviewMenuButtonHelper>& type) {
    type.base<engine::Component>().required("buttonAnimator",
                                            &UIReviewMenuButtonHelper::_buttonAnimator);
  }

 protected:
  void onEnabled() override {
    using Self = UIReviewMenuButtonHelper;
    show(false);
    _events.join<&Self::onLootReceived>(E_GameEvent::EGE_LootRecieved, this);
    _events.join<&Self::onTrinketAccepted>(E_GameEvent::EGE_TrinketItemAccepted, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void show(bool isOnScreen) { _buttonAnimator->setBool("IsOnScreen", isOnScreen); }
  void onLootReceived(const LootRecievedData& loot) {
    const bool isTrinket =
        loot.item && loot.item->definition()->type == ItemDefinition::E_Type::Trinket;
    if (isTrinket && ObjectMan::getHeroState()) show(true);  // after a run nobody carries anything
  }
  void onTrinketAccepted() { show(false); }

  engine::Ref<engine::Animator> _buttonAnimator;
  Subscriptions _events;
};
const engine::Registered<UIReviewMenuButtonHelper> registered{"UIReviewMenuButtonHelper"};

}  // namespace
}  // namespace N_game
