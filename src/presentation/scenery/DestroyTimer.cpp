/*
 * Counts a time down by each frame's length, real or simulated, and destroys its object once
 * nothing is left.
 */
#include "engine/objects/Engine.h"
#include "physics/world/SimulationTime.h"

namespace {

// Takes its object away after a while.
class DestroyTimer final : public engine::Component {
 public:
  static void describe(engine::Describe<DestroyTimer>& type) {
    type.base<engine::Component>()
        .required("time_before_destroy", &DestroyTimer::time_before_destroy)
        .field("use_sim_time", &DestroyTimer::use_sim_time);
  }

 protected:
  void onFrame(float time) override {
    // The authored value is itself the counter: 1 second at 0.25 a frame is used up in the fourth
    // frame, and 0 in the first.
    time_before_destroy -=
        use_sim_time ? N_game::SimulationTime::getDeltaSimulationTime(time) : time;
    if (time_before_destroy <= 0) object().destroy();
  }

 private:
  float time_before_destroy = 0;  // seconds
  bool use_sim_time = false;      // of play, which can stand still
};
const engine::Registered<DestroyTimer> registered{"DestroyTimer"};

}  // namespace
