#include "app/input/FireAction.h"

#include "app/input/Control.h"

namespace N_game {

// It fires right after the devices have been read, so that everything else sees the action.
void FireAction::describe(engine::Describe<FireAction>& type) {
  type.base<Component>()
      .field("actionId", &FireAction::_actionId)
      .method("FireImmediate", &FireAction::FireImmediate)
      .method("FireOnUpdate", &FireAction::FireOnUpdate)
      .frameOrder(engine::FrameOrder::Pointer);
}
static const engine::Registered<FireAction> registered{"FireAction"};

void FireAction::FireImmediate() {
  if (!_actionId.empty()) Control::simulateAction(_actionId);
}

void FireAction::onFrame(float) {
  if (std::exchange(_needsFire, false)) FireImmediate();
}

}  // namespace N_game
