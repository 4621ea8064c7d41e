#include "engine/animation/Animator.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// Its animator moves as fast as the play.
class AnimatorSimSpeedController final : public engine::Component {
 protected:
  void onCreated() override { _animator = object().get<engine::Animator>(); }
  void onFrame(float) override {
    if (_animator) _animator->setSpeed(SimulationTime::getSimulationSpeed());
  }

 private:
  engine::Ref<engine::Animator> _animator;
};
const engine::Registered<AnimatorSimSpeedController> registered{"AnimatorSimSpeedController"};

}  // namespace
}  // namespace N_game
