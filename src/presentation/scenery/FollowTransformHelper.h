#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

// Its object is wherever another one is, and turned like it.
class FollowTransformHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<FollowTransformHelper>&);

  void setTarget(engine::SceneObject* target) { _target = target; }

 protected:
  void onLateFrame(float) override;

 private:
  engine::Ref<engine::SceneObject> _target;
};

}  // namespace N_game
