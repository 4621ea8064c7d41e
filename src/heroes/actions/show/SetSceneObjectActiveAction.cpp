#include "board/events/BoardEventContext.h"
#include "engine/objects/SceneObject.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

class SetSceneObjectActiveAction final : public Action {
 public:
  static void describe(engine::Describe<SetSceneObjectActiveAction>& type) {
    using Self = SetSceneObjectActiveAction;
    type.base<Action>()
        .required("sceneObjectKey", &Self::_sceneObjectKey)
        .field("desiredActiveState", &Self::_desiredActiveState);
  }

  void trigger(BoardEventContext& context) const override {
    auto* object = context.getObject<engine::SceneObject>(_sceneObjectKey);
    if (object) object->setActive(_desiredActiveState);
  }

 private:
  ContextKey _sceneObjectKey;
  bool _desiredActiveState = false;
};
const engine::Registered<SetSceneObjectActiveAction> registered{"SetSceneObjectActiveAction"};

}  // namespace
}  // namespace N_game
