/*
 * Copies the target's world position and rotation to its own object in the late part of each
 * frame. Scale isn't copied, and without a target the object stays put.
 */
#include "presentation/scenery/FollowTransformHelper.h"

namespace N_game {
namespace {

const engine::Registered<FollowTransformHelper> registered{"FollowTransformHelper"};

}  // namespace

void FollowTransformHelper::describe(engine::Describe<FollowTransformHelper>& type) {
  type.base<engine::Component>().field("target", &FollowTransformHelper::_target);
}

void FollowTransformHelper::onLateFrame(float) {
  if (!_target) return;
  object().setWorldPosition(_target->worldPosition());
  object().setWorldRotation(_target->worldRotation());
}

}  // namespace N_game
