#include "board/BoardActor.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

float drawBetween(float least, float most) { return engine::services().random.range(least, most); }

// A speck that flies in a bow to its target, and rests for a moment there.
class LichTargetingParticleController final : public engine::Component {
 public:
  static void describe(engine::Describe<LichTargetingParticleController>& type) {
    using Self = LichTargetingParticleController;
    type.base<engine::Component>()
        .required("trail", &Self::_trail)
        .field("angleVariation", &Self::_angleVariation);
  }

  bool isActive() const { return _isInFlight || _isInCooldown; }
  void setSource(engine::SceneObject* spawnTransform) { _spawnTransform = spawnTransform; }
  void setTarget(BoardActor* target) { _target = target; }

  void startFlying() {
    if (!_target) return;
    _startPoint = _spawnTransform->worldPosition();
    _destinationPoint = _target->object().worldPosition();
    const engine::Vec3 way = _destinationPoint - _startPoint;
    _flightDuration =
        glm::length(way) / 100 * drawBetween(MIN_FLIGHT_DURATION, MAX_FLIGHT_DURATION);
    const float turn = drawBetween(-_angleVariation, _angleVariation);
    _controlPoint = _startPoint + engine::turned(turn) * (way / 2.0f);
    _flightTime = _cooldownTime = 0;
    _isInFlight = true;
    object().setWorldPosition(_startPoint);
    _trail->setActive(false);  // forgets the way of the last flight
    _trail->setActive(true);
  }

 protected:
  void onFrame(float time) override {
    if (_isInFlight)
      fly(SimulationTime::getDeltaSimulationTime(time));
    else if (_isInCooldown)
      rest(time);
  }

 private:
  static constexpr float MIN_FLIGHT_DURATION = 1.5f;  // seconds for a hundred units
  static constexpr float MAX_FLIGHT_DURATION = 1.5f;
  static constexpr float COOLDOWN_DURATION = 1;  // seconds

  void fly(float time) {
    _flightTime = std::min(_flightTime + time, _flightDuration);
    const engine::Vec3 before = object().worldPosition();
    const engine::Vec3 place = placeAt(_flightDuration > 0 ? _flightTime / _flightDuration : 1);
    object().setWorldPosition(place);
    const engine::Vec3 way = engine::directionOf(place - before);
    if (way != engine::Vec3(0))
      object().setAngle(glm::degrees(std::acos(glm::clamp(way.y, -1.0f, 1.0f))));
    if (_flightDuration - _flightTime > 0.0001f) return;
    _isInFlight = false;
    _isInCooldown = true;
  }

  engine::Vec3 placeAt(float t) const {
    const float left = 1 - t;
    return left * left * _startPoint + 2 * left * t * _controlPoint + t * t * _destinationPoint;
  }

  void rest(float time) {
    _cooldownTime += time;
    if (_cooldownTime < COOLDOWN_DURATION) return;
    _isInCooldown = false;
    _trail->setActive(false);
  }

  // Authored
  engine::Ref<engine::SceneObject> _trail;
  float _angleVariation = 20;  // degrees to either side

  // Running
  engine::Ref<engine::SceneObject> _spawnTransform;
  engine::Ref<BoardActor> _target;
  float _flightDuration = 0;
  engine::Vec3 _startPoint{0}, _controlPoint{0}, _destinationPoint{0};
  float _flightTime = 0;
  bool _isInFlight = false;
  float _cooldownTime = 0;
  bool _isInCooldown = false;
};

// Sends specks from its monster to whom that one has chosen, for as long as it is active.
class LichTargetingController final : public engine::Component {
 public:
  static void describe(engine::Describe<LichTargetingController>& type) {
    using Self = LichTargetingController;
    type.base<engine::Component>()
        .required("particles", &Self::_particles)
        .required("spawnTransform", &Self::_spawnTransform);
  }

 protected:
  void onFrame(float time) override {
    if (!_source) return waitForSource();
    _timeToNextParticle -= SimulationTime::getDeltaSimulationTime(time);
    if (_timeToNextParticle > 0) return;
    sendNextParticle();
    _timeToNextParticle = drawBetween(MIN_PARTICLE_DELAY, MAX_PARTICLE_DELAY);
  }
  void onDisabled() override { _timeToNextParticle = 0; }

 private:
  static constexpr float MIN_PARTICLE_DELAY = 0.2f;  // seconds from one speck to the next
  static constexpr float MAX_PARTICLE_DELAY = 0.3f;

  // Its monster's abilities switch it on by this key.
  void waitForSource() {
    _source = object().getInParents<BoardActor>();
    if (!_source) return;
    _source->setSceneObjectContextEntry("LICH_TRACKING_BEAM", &object());
    object().setActive(false);
  }

  void sendNextParticle() {
    for (const auto& particle : _particles) {
      if (particle->isActive()) continue;
      const ContextEntry* chosen = _source->findContextEntry("SKULLTARGET");
      particle->setSource(_spawnTransform.get());
      particle->setTarget(chosen ? chosen->getBoardActorValue() : nullptr);
      return particle->startFlying();
    }
  }

  // Authored
  std::vector<engine::Ref<LichTargetingParticleController>> _particles;
  engine::Ref<engine::SceneObject> _spawnTransform;

  // Running
  engine::Ref<BoardActor> _source;
  float _timeToNextParticle = 0;
};

const engine::Registered<LichTargetingParticleController> registered{
    "LichTargetingParticleController"};
const engine::Registered<LichTargetingController> registered{"LichTargetingController"};

}  // namespace
}  // namespace N_game
