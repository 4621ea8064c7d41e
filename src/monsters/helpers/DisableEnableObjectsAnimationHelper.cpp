#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Lets clips switch parts of a monster off and on together: what it shows, and what can be hit.
class DisableEnableObjectsAnimationHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<DisableEnableObjectsAnimationHelper>& type) {
    using Self = DisableEnableObjectsAnimationHelper;
    type.base<engine::Component>()
        .required("objectsToActOn", &Self::_objectsToActOn)
        .method("turnOffObjects", &Self::turnOffObjects)
        .method("turnOnObjects", &Self::turnOnObjects);
  }

  void turnOffObjects() { setActive(false); }
  void turnOnObjects() { setActive(true); }

 private:
  void setActive(bool isActive) {
    for (const auto& object : _objectsToActOn) {
      if (object) object->setActive(isActive);
    }
  }

  std::vector<engine::Ref<engine::SceneObject>> _objectsToActOn;
};

const engine::Registered<DisableEnableObjectsAnimationHelper> registered{
    "DisableEnableObjectsAnimationHelper"};

}  // namespace
}  // namespace N_game
