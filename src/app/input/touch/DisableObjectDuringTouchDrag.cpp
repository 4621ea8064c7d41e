#include "app/input/touch/TouchInputController.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Hides an object while a gesture is under way.
class DisableObjectDuringTouchDrag final : public engine::Component {
 public:
  static void describe(engine::Describe<DisableObjectDuringTouchDrag>& type) {
    type.field("Target", &DisableObjectDuringTouchDrag::_Target)
        .method("SetInteractable", &DisableObjectDuringTouchDrag::SetInteractable);
  }

  void SetInteractable(bool isInteractable) {
    if (_Target) _Target->setActive(isInteractable);
  }

 protected:
  void onStart() override {
    TouchInputController* touch = TouchInputController::Singleton();
    if (!touch) return;
    touch->SubscribeToAllowInputUpdates(
        engine::Delegate<bool>::to<&DisableObjectDuringTouchDrag::SetInteractable>(this));
  }

 private:
  engine::Ref<engine::SceneObject> _Target;
};
const engine::Registered<DisableObjectDuringTouchDrag> registered{"DisableObjectDuringTouchDrag"};

}  // namespace
}  // namespace N_game
