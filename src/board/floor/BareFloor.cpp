#include "app/events/E_GameEvent.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/floor/SpikeTrapScheduler.h"
#include "engine/objects/SceneObject.h"
#include "engine/system/Log.h"
#include "heroes/HeroEvents.h"

namespace N_game {
namespace {

// Holds the floors of all worlds, and ends the round itself when none of them is up: otherwise a
// hero who comes down there would lie there for ever.
class BareFloor final : public engine::Component {
 protected:
  void onEnabled() override {
    _events.join<&BareFloor::onHeroReachedFloor>(E_GameEvent::EGE_HeroReachedFloor, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onHeroReachedFloor(const HeroReachedFloorData& landing) {
    if (landing.hitCushion) return;
    for (const auto* floor : object().getAllInChildren<SpikeTrapScheduler>()) {
      if (floor->isActive()) return;
    }
    engine::log().error("The hero has come down where no floor is up");
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameRoundCompleted);
  }

  Subscriptions _events;
};
const engine::Registered<BareFloor> registered{"BareFloor"};

}  // namespace
}  // namespace N_game
