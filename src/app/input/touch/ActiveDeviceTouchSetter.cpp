#include "app/input/Control.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

// Makes touch count as the player's device on screens without an area for gestures.
class ActiveDeviceTouchSetter final : public engine::Component {
 public:
  static void describe(engine::Describe<ActiveDeviceTouchSetter>& type) {
    type.frameOrder(engine::FrameOrder::Touch);
  }

 protected:
  void onFrame(float) override {
    Control* control = Control::singleton();
    if (control && !engine::services().input.touches().empty()) {
      control->setForceActiveDeviceTouch(true);
    }
  }
};
const engine::Registered<ActiveDeviceTouchSetter> registered{"ActiveDeviceTouchSetter"};

}  // namespace
}  // namespace N_game
