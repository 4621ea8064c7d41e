#include "engine/data/Describe.h"
#include "engine/objects/SceneObject.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// Gives something that hops about a fresh body when it has lain still for too long.
class FrogHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<FrogHelper>& type) {
    type.base<engine::Component>()
        .required("waitTimeToReawakenPhysics", &FrogHelper::_waitTimeToReawakenPhysics)
        .required("epo", &FrogHelper::_epo);
  }

 protected:
  void onFrame(float time) override {
    const engine::Vec3 place = object().worldPosition();
    const engine::Vec3 way = place - std::exchange(_lastPos, place);
    const bool isStuck =
        glm::dot(way, way) < 1e-10f && SimulationTime::getDeltaSimulationTime(time) > 0;
    _stuckTimer = isStuck ? _stuckTimer + time : 0;
    if (_stuckTimer <= _waitTimeToReawakenPhysics || !_epo) return;
    _epo->setEnabled(false);
    _epo->setEnabled(true);
  }

 private:
  float _waitTimeToReawakenPhysics = 0;  // seconds
  engine::Ref<EnginePhysicsObject> _epo;
  engine::Vec3 _lastPos{0};
  float _stuckTimer = 0;
};
const engine::Registered<FrogHelper> registered{"FrogHelper"};

}  // namespace
}  // namespace N_game
