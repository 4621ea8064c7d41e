#include "heroes/actions/Action.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// Slows the board's time or speeds it up, until the same id sets another pace. 1 changes nothing.
class ScaleSimTimeAction final : public Action {
 public:
  static void describe(engine::Describe<ScaleSimTimeAction>& type) {
    type.base<Action>()
        .required("id", &ScaleSimTimeAction::_id)
        .required("timeMultiplier", &ScaleSimTimeAction::_timeMultiplier);
  }

  void trigger(BoardEventContext&) const override {
    SimulationTime::addTimeScaleModifier(_id, _timeMultiplier);
  }

 private:
  std::string _id;
  float _timeMultiplier = 1;
};
const engine::Registered<ScaleSimTimeAction> registered{"ScaleSimTimeAction"};

}  // namespace
}  // namespace N_game
