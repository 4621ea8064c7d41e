#include "engine/animation/AnimationPlayer.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// What a clip moves about the board goes as fast as the play does, and stands still behind a pause.
class MovesWithPlay final : public engine::Component {
 public:
  static void describe(engine::Describe<MovesWithPlay>& type) {
    type.base<engine::Component>().required("animation", &MovesWithPlay::_animation);
  }

 protected:
  void onFrame(float) override { _animation->setSpeed(SimulationTime::getSimulationSpeed()); }

 private:
  engine::Ref<engine::AnimationPlayer> _animation;
};
const engine::Registered<MovesWithPlay> registered{"MovesWithPlay"};

}  // namespace
}  // namespace N_game
