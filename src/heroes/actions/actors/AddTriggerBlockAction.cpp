#include "board/BoardActor.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

class AddTriggerBlockAction final : public ActorAction {
 public:
  static void describe(engine::Describe<AddTriggerBlockAction>& type) {
    type.base<ActorAction>().required("equipTriggerBlock",
                                      &AddTriggerBlockAction::_equipTriggerBlock);
  }

  void getStats(std::vector<const Stat*>& stats) const override {
    for (const Trigger& trigger : _equipTriggerBlock.triggers) {
      for (const Action* action : trigger.actions) action->getStats(stats);
    }
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    if (_equipTriggerBlock.isValid()) roles.target.addTriggerBlock(_equipTriggerBlock, roles.level);
  }

  TriggerBlock _equipTriggerBlock;
};
const engine::Registered<AddTriggerBlockAction> registered{"AddTriggerBlockAction"};

}  // namespace
}  // namespace N_game
