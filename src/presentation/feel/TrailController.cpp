#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/draw/Ribbon.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// The hero trails a ribbon while it flies. In slow motion the ribbon is as long as ever.
class TrailController final : public engine::Component {
 public:
  static void describe(engine::Describe<TrailController>& type) {
    type.base<engine::Component>().field("trail", &TrailController::_trail);
  }

 protected:
  void onEnabled() override {
    using Self = TrailController;
    if (!_trail) _trail = object().get<engine::Ribbon>();
    if (_trail) _originalTrailTime = _trail->seconds();
    _events.join<&Self::onHeroLaunchCompleted>(E_GameEvent::EGE_HeroLaunchCompleted, this);
    for (const E_GameEvent landing :
         {E_GameEvent::EGE_HeroReachedFloor, E_GameEvent::EGE_HeroReachedFinalePlatform,
          E_GameEvent::EGE_HeroReachedExit}) {
      _events.join<&Self::onHeroReachedFloor>(landing, this);
    }
  }
  void onDisabled() override {
    _events.leave();
    if (_trail) _trail->setSeconds(_originalTrailTime);
  }

  void onFrame(float) override {
    constexpr float frozen = 0.01f, forEver = 999;
    const float speed = SimulationTime::getSimulationSpeed();
    if (_trail) _trail->setSeconds(speed > frozen ? _originalTrailTime / speed : forEver);
  }

 private:
  void onHeroLaunchCompleted() {
    if (_trail) _trail->setEnabled(true);
  }
  void onHeroReachedFloor() {
    if (_trail) _trail->setEnabled(false);
  }

  engine::Ref<engine::Ribbon> _trail;  // none: the one on the same object
  float _originalTrailTime = 0;        // seconds, at normal speed
  Subscriptions _events;
};
const engine::Registered<TrailController> registered{"TrailController"};

}  // namespace
}  // namespace N_game
