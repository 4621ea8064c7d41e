#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "engine/data/Calls.h"
#include "engine/objects/SceneObject.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

// Lets the board's time pass faster while the player aims and waits for something to come by.
class UIFastForwardTabHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIFastForwardTabHelper>& type) {
    type.base<engine::Component>()
        .required("sign", &UIFastForwardTabHelper::_sign)
        .field("onFast", &UIFastForwardTabHelper::_onFast)
        .method("setFastForward", &UIFastForwardTabHelper::setFastForward);
  }

 protected:
  void onEnabled() override {
    using Self = UIFastForwardTabHelper;
    _events.join<&Self::onLaunch>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
    for (const E_UIEvent menu :
         {E_UIEvent::PauseMenuOpened, E_UIEvent::MapMenuOpened, E_UIEvent::EquipmentMenuOpened}) {
      _events.join<&Self::onMenuOpened>(menu, this);
    }
  }
  void onDisabled() override {
    _events.leave();
    letGo();  // or play would stay fast
  }
  void onFrame(float) override {
    // Play stands still behind these menus. Letting go of the key there would not be noticed.
    if (OpenMenus::isAny(Menu::Pausing | Menu::Rules)) return letGo();
    if (Control::getActionStarted("AimBrakeR")) {
      setFastForward(true);
    } else if (Control::getActionEnded("AimBrakeR")) {
      setFastForward(false);
    }
  }

 private:
  void setFastForward(bool isActive) {
    if (isActive && _disabled) return;
    if (isActive && !_isFFActive) _onFast();
    _isFFActive = isActive;
    if (isActive) {
      SimulationTime::setSuperModifier(SimParams::fastforwardSimTime());
    } else {
      SimulationTime::removeSuperModifier();
    }
  }
  void letGo() {
    if (_isFFActive) setFastForward(false);
  }
  void onLaunch() {
    letGo();
    _disabled = true;
  }
  void onRoundBeginning() {
    _disabled = false;
    _sign->setActive(true);
  }
  void onMenuOpened() {
    letGo();
    if (_disabled) _sign->setActive(false);  // all tabs come back after a pause
  }

  engine::Ref<engine::SceneObject> _sign;
  engine::Calls<> _onFast;
  bool _isFFActive = false;
  bool _disabled = false;  // from the launch until the next round
  Subscriptions _events;
};
const engine::Registered<UIFastForwardTabHelper> registered{"UIFastForwardTabHelper"};

}  // namespace
}  // namespace N_game
