#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "hud/frame/UIAnimatedPanel.h"

namespace N_game {
namespace {

// What stands to the left or to the right of a board, from its first word to its last curtain. The
// dialog before a board begins when the left one is in place.
class UIWallPanel final : public engine::Component {
 public:
  static void describe(engine::Describe<UIWallPanel>& type) {
    type.base<engine::Component>()
        .required("panel", &UIWallPanel::_panel)
        .field("isLeft", &UIWallPanel::_isLeft);
  }

 protected:
  void onCreated() override {
    _panel->enterCompletedListeners().add(engine::Delegate<>::to<&UIWallPanel::onInPlace>(this));
  }
  void onEnabled() override {
    const E_UIEvent enter =
        _isLeft ? E_UIEvent::LeftWallEnterRequested : E_UIEvent::RightWallEnterRequested;
    _events.join<&UIWallPanel::enter>(enter, this);
    _events.join<&UIWallPanel::exit>(E_UIEvent::WallsExitRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void enter() { _panel->enter(); }
  void exit() { _panel->exit(); }
  void onInPlace() {
    if (_isLeft) ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_LeftWallInPlace);
  }

  engine::Ref<UIAnimatedPanel> _panel;
  bool _isLeft = false;
  Subscriptions _events;
};
const engine::Registered<UIWallPanel> registered{"UIWallPanel"};

}  // namespace
}  // namespace N_game
