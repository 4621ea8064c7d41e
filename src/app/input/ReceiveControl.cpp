#include "app/input/ReceiveControl.h"

#include "app/input/Control.h"

namespace N_game {

void ReceiveControl::ControlAction::describe(engine::Describe<ControlAction>& type) {
  type.required("controlID", &ControlAction::controlID)
      .field("engineEvent", &ControlAction::engineEvent);
}

void ReceiveControl::describe(engine::Describe<ReceiveControl>& type) {
  type.field("controlActions", &ReceiveControl::_controlActions)
      .method("setRCEnabledAnimHelper", &ReceiveControl::setRCEnabledAnimHelper);
}
static const engine::Registered<ReceiveControl> registered{"ReceiveControl"};

void ReceiveControl::setRCEnabledAnimHelper(int value) { setEnabled(value == 1); }

void ReceiveControl::onFrame(float) {
  for (const ControlAction& action : _controlActions) {
    if (Control::getActionStarted(action.controlID)) action.engineEvent();
  }
}

}  // namespace N_game
