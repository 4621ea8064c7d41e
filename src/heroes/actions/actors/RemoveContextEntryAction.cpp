#include "board/BoardActor.h"
#include "board/events/ContextNamespace.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

class RemoveContextEntryAction final : public ActorAction {
 public:
  RemoveContextEntryAction() : ActorAction(ContextNamespace::KEY_SELF) {}

  static void describe(engine::Describe<RemoveContextEntryAction>& type) {
    type.base<ActorAction>().required("contextEntryId", &RemoveContextEntryAction::_contextEntryId);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    roles.target.removeContextEntry(_contextEntryId);
  }

  ContextKey _contextEntryId;
};
const engine::Registered<RemoveContextEntryAction> registered{"RemoveContextEntryAction"};

}  // namespace
}  // namespace N_game
