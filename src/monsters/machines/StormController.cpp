#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "engine/draw/ParticleEmitter.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "physics/world/SimulationTime.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// Sends storms over the board where a rule asks for them, in turn from either side.
class StormController final : public engine::Component {
 public:
  static void describe(engine::Describe<StormController>& type) {
    using Self = StormController;
    type.base<engine::Component>()
        .required("timeBetweenStorms", &Self::_timeBetweenStorms)
        .required("timeForStorm", &Self::_timeForStorm)
        .required("winterStormActorRightPrefab", &Self::_winterStormActorRightPrefab)
        .required("winterStormActorLeftPrefab", &Self::_winterStormActorLeftPrefab);
  }

 protected:
  void onEnabled() override {
    _stormDelayTimer = _timeBetweenStorms;
    _stormsEnabled |= RuleMan::any(&RuleDefinition::enableStorms, RuleMan::Here);
  }

  void onFrame(float time) override {
    if (!_stormsEnabled) return;
    const float simTime = SimulationTime::getDeltaSimulationTime(time);
    if (!_spawnedStorm) {
      if (std::exchange(_isEnding, false)) _stormDelayTimer = _timeBetweenStorms;
      _stormDelayTimer -= simTime;
      if (_stormDelayTimer <= 0) spawnStorm();
    }
    if (!_spawnedStorm || _isEnding) return;
    _stormActiveTimer -= simTime;
    if (_stormActiveTimer <= 0) removeStorm();
  }

 private:
  void spawnStorm() {
    const bool isRight = std::exchange(_useRightStorm, !_useRightStorm);
    _stormActiveTimer = _timeForStorm;
    engine::SceneObject& storm = engine::current().instantiate(
        isRight ? *_winterStormActorRightPrefab : *_winterStormActorLeftPrefab,
        object().worldPosition(), engine::noRotation);
    _spawnedStorm = storm.get<BoardActor>();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorSpawned, ActorSpawnedData{_spawnedStorm});
  }

  // The storm goes a moment later, so that scraps in the air don't vanish before they have landed.
  void removeStorm() {
    constexpr float lastScraps = 0.8f;  // seconds
    _isEnding = true;
    if (auto* scraps = _spawnedStorm->object().getInChildren<engine::ParticleEmitter>()) {
      scraps->stop();
    }
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_DestroyActorRequested,
        DestroyActorRequestedData{
            .actor = _spawnedStorm, .owner = _spawnedStorm, .delay = lastScraps});
  }

  // Authored
  float _timeBetweenStorms = 0;  // seconds
  float _timeForStorm = 0;
  const engine::Template* _winterStormActorRightPrefab = nullptr;
  const engine::Template* _winterStormActorLeftPrefab = nullptr;

  // Running
  bool _stormsEnabled = false;
  engine::Ref<BoardActor> _spawnedStorm;
  bool _isEnding = false;
  float _stormDelayTimer = 0;
  float _stormActiveTimer = 0;
  bool _useRightStorm = false;
};
const engine::Registered<StormController> registered{"StormController"};

}  // namespace
}  // namespace N_game
