#include "app/flow/ApplicationStateMachine.h"

namespace N_game {
namespace {

// Leaves the run for the title.
class RestartDemoAction final : public engine::Component {
 public:
  static void describe(engine::Describe<RestartDemoAction>& type) {
    type.base<engine::Component>().method("triggerRestart", &RestartDemoAction::triggerRestart);
  }
  void triggerRestart() { ApplicationStateMachine::DEMO_triggerDemoRestart(); }
};
const engine::Registered<RestartDemoAction> registered{"RestartDemoAction"};

}  // namespace
}  // namespace N_game
