#include "board/BoardActor.h"
#include "heroes/actions/ActorAction.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// Brakes the target, as if it moved through honey.
class ModifyLinearDampingAction final : public ActorAction {
 public:
  static void describe(engine::Describe<ModifyLinearDampingAction>& type) {
    type.base<ActorAction>().required("linearDamping", &ModifyLinearDampingAction::_linearDamping);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    auto* physics = roles.target.object().get<EnginePhysicsObject>();
    if (physics && !RuleMan::any(&RuleDefinition::disableLinearDamping)) {
      physics->setLinearDamping(_linearDamping);
    }
  }

  float _linearDamping = 0;  // the share of its speed that is lost in a second
};
const engine::Registered<ModifyLinearDampingAction> registered{"ModifyLinearDampingAction"};

}  // namespace
}  // namespace N_game
