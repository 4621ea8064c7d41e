#pragma once

#include "engine/animation/AnimationPlayer.h"

namespace N_extensions {

struct AnimationEx {
  // Whether the clip has run to its end, or does not play at all.
  static bool isAnimationComplete(engine::AnimationPlayer& animation,
                                  const engine::AnimationClip& clip) {
    const engine::ClipState* state = animation.state(clip.name());
    return !state || !state->isEnabled || std::abs(1 - state->normalizedTime()) < 0.001f;
  }
};

}  // namespace N_extensions
