/*
 * Plays the animator's current state anew from a random point whenever the component is enabled.
 * An object without an animator is left as it is.
 */
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"

namespace {

// Copies of one thing don't sway in step.
class AnimatorRandomStartFrameHelper final : public engine::Component {
 protected:
  void onEnabled() override {
    auto* animator = object().get<engine::Animator>();
    if (animator) animator->play(animator->state(), engine::services().random.unit());
  }
};
const engine::Registered<AnimatorRandomStartFrameHelper> registered{
    "AnimatorRandomStartFrameHelper"};

}  // namespace
