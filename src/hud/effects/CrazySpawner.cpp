#include "app/random/WeightedRandomBag.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Random.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// Throws things onto the stage, one after the other.
class CrazySpawner final : public engine::Component {
 public:
  static void describe(engine::Describe<CrazySpawner>& type) {
    using Self = CrazySpawner;
    type.base<engine::Component>()
        .required("spawnFrequencies", &Self::_spawnFrequencies)
        .required("objectsToSpawn", &Self::_objectsToSpawn)
        .field("radius", &Self::_radius)
        .required("timerRange", &Self::_timerRange)
        .field("horizontalVelocityRange", &Self::_horizontalVelocityRange)
        .field("horizontalTorqueRange", &Self::_horizontalTorqueRange)
        .check<&Self::check>();
  }

 protected:
  void onEnabled() override {
    _spawnBag =
        N_application::WeightedRandomBag({_spawnFrequencies.begin(), _spawnFrequencies.end()});
    _timer = drawFrom(_timerRange);
  }

  // By the play's time: in a pause, what it throws would hang in the air and pile up.
  void onFrame(float time) override {
    _timer -= SimulationTime::getDeltaSimulationTime(time);
    if (_timer > 0) return;
    spawn(*_objectsToSpawn[_spawnBag->getNext()]);
    _timer = drawFrom(_timerRange);
  }

 private:
  void check(const engine::Value& where) const {
    const int count = static_cast<int>(_objectsToSpawn.size());
    int weight = 0;
    for (const N_application::WeightedValue& frequency : _spawnFrequencies) {
      weight += frequency.weight;
      if (frequency.value < 0 || frequency.value >= count) {
        where.fail("\"objectsToSpawn\" has no place " + std::to_string(frequency.value));
      }
    }
    if (weight <= 0) where.fail("nothing in \"spawnFrequencies\" has a weight");
  }

  static float drawFrom(engine::Vec2 range) {
    return engine::services().random.range(range.x, range.y);
  }

  void spawn(const engine::Template& thing) const {
    const engine::Vec3 aside(drawFrom({-1, 1}) * _radius, 0, 0);
    const engine::SceneObject& copy =
        engine::current().instantiate(thing, object().worldPosition() + aside, engine::noRotation);
    auto* physics = copy.get<EnginePhysicsObject>();
    if (!physics) return;
    physics->setLinearVelocity({drawFrom(_horizontalVelocityRange), 0, 0});
    physics->applyTorqueImpulse({0, 0, drawFrom(_horizontalTorqueRange)});
  }

  // Authored; pairs are the least and the most
  std::vector<N_application::WeightedValue> _spawnFrequencies;  // of places in the list below
  std::vector<const engine::Template*> _objectsToSpawn;
  float _radius = 0;  // to either side
  engine::Vec2 _timerRange{1, 1};
  engine::Vec2 _horizontalVelocityRange{0};
  engine::Vec2 _horizontalTorqueRange{0};

  // Running
  std::optional<N_application::WeightedRandomBag> _spawnBag;
  float _timer = 0;
};
const engine::Registered<CrazySpawner> registered{"CrazySpawner"};

}  // namespace
}  // namespace N_game
