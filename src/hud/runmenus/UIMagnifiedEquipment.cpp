#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "engine/animation/Animator.h"
#include "heroes/abilities/AbilityInstance.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"

namespace N_game {
namespace {

// Shows a card over the whole screen to those who play by touch: their screens are small.
class UIMagnifiedEquipment final : public engine::Component {
 public:
  static void describe(engine::Describe<UIMagnifiedEquipment>& type) {
    using Self = UIMagnifiedEquipment;
    type.base<engine::Component>()
        .required("animator", &Self::_animator)
        .required("card", &Self::_card)
        .required("deactivationArea", &Self::_deactivationArea)
        .method("close", &Self::close);
  }

 protected:
  void onEnabled() override {
    close();
    _events.join<&UIMagnifiedEquipment::onMagnifyRequested>(E_UIEvent::EquipmentMagnifyRequested,
                                                            this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onMagnifyRequested(const EquipmentMagnifyData& shown) {
    if (Control::getLastActiveDevice() != E_Device::Touch) return;
    if (shown.item) {
      _card->initializeItem(shown.item, true);
    } else if (shown.ability) {
      _card->initializeAbility(*shown.ability, true);
    } else {
      return;
    }
    show(true);
  }
  void close() { show(false); }
  void show(bool isOpen) {
    _animator->setBool("Open", isOpen);
    _deactivationArea->setActive(isOpen);
  }

  engine::Ref<engine::Animator> _animator;
  engine::Ref<UILootDropDetailsInfo> _card;
  engine::Ref<engine::SceneObject> _deactivationArea;
  Subscriptions _events;
};
const engine::Registered<UIMagnifiedEquipment> registered{"UIMagnifiedEquipment"};

}  // namespace
}  // namespace N_game
