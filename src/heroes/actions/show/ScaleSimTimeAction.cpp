#include "heroes/actions/Action.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// Time on the board goes by slower or faster, until this name gets another pace. 1 is none.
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
