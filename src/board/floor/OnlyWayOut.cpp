#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "board/floor/ExitCollisionHandler.h"
#include "engine/objects/Engine.h"
#include "physics/launch/BallLauncher.h"

namespace N_game {
namespace {

// Where a single door leads on there is nothing to choose: the ballista turns to it and shoots by
// itself.
class OnlyWayOut final : public engine::Component {
 public:
  static void describe(engine::Describe<OnlyWayOut>& type) {
    type.base<engine::Component>().required("delay", &OnlyWayOut::_delay);
  }

 protected:
  void onEnabled() override {
    _events.join<&OnlyWayOut::onExitsRevealed>(E_GameEvent::EGE_ExitsRevealed, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    if (!_door || !_launcher || !_launcher->isReadyToLaunch()) return;
    if (OpenMenus::isAny(Menu::Pausing | Menu::Talk)) return;
    _waited += time;
    if (_waited < _delay) return;
    _waited = 0;
    _launcher->launchToward(_door->object().worldPosition());
  }

 private:
  void onExitsRevealed() {
    const auto doors = engine::current().findAll<ExitCollisionHandler>();
    const auto launchers = engine::current().findAll<BallLauncher>();
    if (doors.size() != 1 || launchers.empty()) return;
    _door = doors.front();
    _launcher = launchers.front();
  }

  float _delay = 0;  // seconds, so that one sees the door first
  float _waited = 0;
  engine::Ref<ExitCollisionHandler> _door;
  engine::Ref<BallLauncher> _launcher;
  Subscriptions _events;
};
const engine::Registered<OnlyWayOut> registered{"OnlyWayOut"};

}  // namespace
}  // namespace N_game
