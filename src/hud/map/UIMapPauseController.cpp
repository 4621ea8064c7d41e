#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "hud/map/UIMapScreen.h"
#include "hud/runmenus/LootOffer.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

constexpr auto simPauseID = "MapPause";

// Opens the map over the board, which stands still meanwhile.
class UIMapPauseController final : public engine::Component {
 public:
  static void describe(engine::Describe<UIMapPauseController>& type) {
    using Self = UIMapPauseController;
    type.base<engine::Component>()
        .field("inputDelayTime", &Self::_inputDelayTime)
        .required("panel", &Self::_panel)
        .required("mapScreen", &Self::_mapScreen)
        .method("pauseSimTime", &Self::pauseSimTime)
        .method("closeMap", &Self::closeMap);
  }

 protected:
  void onCreated() override {
    using Self = UIMapPauseController;
    _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::pushControls>(this));
    _panel->exitCompletedListeners().add(engine::Delegate<>::to<&Self::unpauseSimTime>(this));
  }

  void onFrame(float time) override {
    if (_inputDelayTimer >= 0) _inputDelayTimer -= time;
  }

 private:
  void pauseSimTime() {
    if (_menuOpen || isBlocked()) return;
    SimulationTime::addTimeScaleModifier(simPauseID, 0);
    _panel->enter();
    _mapScreen->setPosToDefault();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ChallengeViewRequested);
    _entry.open(Menu::Map);
    UIEventDispatcher::fireEvent(E_UIEvent::MapMenuOpened);
    _menuOpen = true;
  }

  // The panel also enters between two boards, where the map is no menu.
  void pushControls() {
    if (!_menuOpen) return;
    Control::pushActionSet("MapMenu");
    _inputDelayTimer = _inputDelayTime;
  }

  void closeMap() {
    if (_inputDelayTimer >= 0 || !_menuOpen || !_panel->isRevealed()) return;
    _panel->exit();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_MapMenuCloseRequested);
  }

  void unpauseSimTime() {
    if (!_menuOpen) return;
    SimulationTime::removeTimeScaleModifier(simPauseID);
    Control::removeActionSet("MapMenu");
    _entry.close();
    UIEventDispatcher::fireEvent(E_UIEvent::MapMenuClosed);
    _menuOpen = false;
  }

  static bool isBlocked() {
    return OpenMenus::isAny(Menu::Gear) || LootOffer::isMoving() || OpenMenus::isTalkInTheWay();
  }

  // Authored
  float _inputDelayTime = 0;  // seconds in which it can't be closed again
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<UIMapScreen> _mapScreen;

  // Running
  float _inputDelayTimer = 0;
  bool _menuOpen = false;
  OpenMenus::Entry _entry;
};
const engine::Registered<UIMapPauseController> registered{"UIMapPauseController"};

}  // namespace
}  // namespace N_game
