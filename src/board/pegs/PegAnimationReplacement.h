#pragma once

#include "board/pegs/E_PegAnimationType.h"

namespace engine {
class AnimationClip;
template <class T>
class Describe;
}  // namespace engine

namespace N_game {

ENGINE_ENUM(E_UpdateIgnoreHitFlag, int, DoNothing, SetToTrue, SetToFalse)

// Another clip for one of the things that a peg's model does, from now on.
struct PegAnimationReplacement {
  static void describe(engine::Describe<PegAnimationReplacement>&);

  E_PegAnimationType type = E_PegAnimationType::INVALID;
  const engine::AnimationClip* clip = nullptr;
  bool shouldResetFlavorIdleVariants = false;
  bool shouldPlayAnimation = false;
  bool shouldResetQueuedHitToIdle = false;
  bool shouldSetToDead = false;
};

struct PegAnimationReplacementRequestedData {
  int pegIndex = 0;
  PegAnimationReplacement replacement;
  E_UpdateIgnoreHitFlag updateIgnoreHitFlag = E_UpdateIgnoreHitFlag::DoNothing;
};

}  // namespace N_game
