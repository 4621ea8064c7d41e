#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "hud/board/UIEnemyPanelInfo.h"

namespace N_game {
namespace {

constexpr float leastSeconds = 4;

// The button that shows what is known of all enemies while it is held, and for a look when tapped,
// until it is tapped again.
// A shot needs the whole board.
class UIEnemyDetailsTabHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyDetailsTabHelper>& type) {
    type.base<engine::Component>()
        .required("enemyUIPanels", &UIEnemyDetailsTabHelper::_enemyUIPanels)
        .method("setButtonHeld", &UIEnemyDetailsTabHelper::setButtonHeld);
  }

 protected:
  void onEnabled() override {
    _events.join<&UIEnemyDetailsTabHelper::onLaunch>(E_GameEvent::EGE_HeroLaunchStarted, this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override {
    _secondsShown += time;
    if (_isShown && !_isHeld && _secondsShown >= leastSeconds) show(false);
  }

 private:
  void setButtonHeld(bool isHeld) {
    _isHeld = isHeld;
    _secondsShown = 0;
    if (isHeld) show(!_isShown);
  }
  void onLaunch() {
    if (_isShown) show(false);
  }
  void show(bool isShown) {
    _isShown = isShown;
    _secondsShown = 0;
    for (const auto& panel : _enemyUIPanels) panel->broadcastHover(isShown);
  }

  std::vector<engine::Ref<UIEnemyPanelInfo>> _enemyUIPanels;

  // Running
  bool _isHeld = false;
  bool _isShown = false;
  float _secondsShown = 0;
  Subscriptions _events;
};
const engine::Registered<UIEnemyDetailsTabHelper> registered{"UIEnemyDetailsTabHelper"};

}  // namespace
}  // namespace N_game
