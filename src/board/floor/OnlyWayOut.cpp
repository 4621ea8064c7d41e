#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/floor/ExitCollisionHandler.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "physics/launch/BallLauncher.h"

namespace N_game {
namespace {

// Where a single door leads on there is nothing to choose: the ballista turns to it and shoots by
// itself. Whoever is hurt may fetch a jar first, if one is left.
class OnlyWayOut final : public engine::Component {
 public:
  static void describe(engine::Describe<OnlyWayOut>& type) {
    type.base<engine::Component>()
        .required("delay", &OnlyWayOut::_delay)
        .required("healing", &OnlyWayOut::_healing);
  }

 protected:
  void onEnabled() override {
    _events.join<&OnlyWayOut::onExitsRevealed>(E_GameEvent::EGE_ExitsRevealed, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    if (!_door || !_launcher || !_launcher->isReadyToLaunch()) return;
    if (OpenMenus::isAny(Menu::Pausing | Menu::Talk) || isAnythingToFetch()) return;
    _waited += time;
    if (_waited < _delay) return;
    _waited = 0;
    _launcher->launchToward(_door->object().worldPosition());
  }

 private:
  bool isAnythingToFetch() const {
    const BoardActor* hero = ObjectMan::getHeroActor();
    return hero && hero->health() < hero->maxHealth() &&
           std::ranges::any_of(ObjectMan::getPegs(), [this](const PegState* peg) {
             return peg->definition() == _healing && peg->health() > 0;
           });
  }

  void onExitsRevealed() {
    const auto doors = engine::current().findAll<ExitCollisionHandler>();
    const auto launchers = engine::current().findAll<BallLauncher>();
    if (doors.size() != 1 || launchers.empty()) return;
    _door = doors.front();
    _launcher = launchers.front();
  }

  float _delay = 0;  // seconds, so that one sees the door first
  const PegDefinition* _healing = nullptr;
  float _waited = 0;
  engine::Ref<ExitCollisionHandler> _door;
  engine::Ref<BallLauncher> _launcher;
  Subscriptions _events;
};
const engine::Registered<OnlyWayOut> registered{"OnlyWayOut"};

}  // namespace
}  // namespace N_game
