#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "physics/world/SimulationTime.h"
#include "presentation/feel/HeroHurt.h"

namespace N_game {
namespace {

// Holds the play for a moment when the hero is hurt.
class HitStopper final : public engine::Component {
 public:
  static void describe(engine::Describe<HitStopper>& type) {
    type.base<engine::Component>()
        .field("hitStopDuration", &HitStopper::_hitStopDuration)
        .field("enableOnCollision", &HitStopper::_enableOnCollision)
        .field("enableOnHealthReduced", &HitStopper::_enableOnHealthReduced)
        .field("enableOnSpikeHit", &HitStopper::_enableOnSpikeHit)
        .method("triggerHitStop", &HitStopper::triggerHitStop)
        .lateOrder(engine::LateOrder::HitStop);
  }

  // One under way begins anew.
  void triggerHitStop(float duration) {
    _hitStopRemaining = duration;
    SimulationTime::addTimeScaleModifier(SimulationTime::hitStop, 0);
  }

 protected:
  void onEnabled() override {
    _hitStopRemaining = 0;
    _events.join<&HitStopper::onHeroCollision>(E_GameEvent::EGE_HeroCollision, this);
    _events.join<&HitStopper::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  }
  void onDisabled() override {
    _events.leave();
    SimulationTime::removeTimeScaleModifier(SimulationTime::hitStop);
  }

  void onLateFrame(float time) override {
    if (_hitStopRemaining <= 0) return;
    _hitStopRemaining -= time;
    if (_hitStopRemaining <= 0) SimulationTime::removeTimeScaleModifier(SimulationTime::hitStop);
  }

 private:
  void onHeroCollision() {
    if (_enableOnCollision) triggerHitStop(_hitStopDuration);
  }
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (_enableOnHealthReduced && hurtsHero(change, _enableOnSpikeHit)) {
      triggerHitStop(_hitStopDuration);
    }
  }

  // Authored
  float _hitStopDuration = 0.125f;
  bool _enableOnCollision = false;
  bool _enableOnHealthReduced = true;
  bool _enableOnSpikeHit = false;

  // Running
  float _hitStopRemaining = 0;
  Subscriptions _events;
};
const engine::Registered<HitStopper> registered{"HitStopper"};

}  // namespace
}  // namespace N_game
