#include "board/BoardActor.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

class RemoveTriggerBlockAction final : public ActorAction {
 public:
  static void describe(engine::Describe<RemoveTriggerBlockAction>& type) {
    type.base<ActorAction>().required("triggerBlockID", &RemoveTriggerBlockAction::_triggerBlockID);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    roles.target.removeTriggerBlock(_triggerBlockID, roles.level);
  }

  std::string _triggerBlockID;
};
const engine::Registered<RemoveTriggerBlockAction> registered{"RemoveTriggerBlockAction"};

}  // namespace
}  // namespace N_game
