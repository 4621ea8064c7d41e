#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/pegs/PegAnimationReplacement.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationClip.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {

void PegAnimationReplacement::describe(engine::Describe<PegAnimationReplacement>& type) {
  using Self = PegAnimationReplacement;
  type.required("type", &Self::type)
      .field("clip", &Self::clip)
      .field("shouldResetFlavorIdleVariants", &Self::shouldResetFlavorIdleVariants)
      .field("shouldPlayAnimation", &Self::shouldPlayAnimation)
      .field("shouldResetQueuedHitToIdle", &Self::shouldResetQueuedHitToIdle)
      .field("shouldSetToDead", &Self::shouldSetToDead);
}

namespace {

// Gives a monster another way to move: awake, armoured, open.
class ModifyPegAnimationsAction final : public ActorAction {
 public:
  static void describe(engine::Describe<ModifyPegAnimationsAction>& type) {
    using Self = ModifyPegAnimationsAction;
    type.base<ActorAction>()
        .field("updateIgnoreHitFlag", &Self::_updateIgnoreHitFlag)
        .required("replacements", &Self::_replacements);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    if (!roles.target.peg()) return;
    const int peg = roles.target.peg()->index();
    for (const PegAnimationReplacement& replacement : _replacements) {
      GameEventDispatcher::fireEvent(
          E_GameEvent::EGE_PegAnimationReplacementRequested,
          PegAnimationReplacementRequestedData{peg, replacement, _updateIgnoreHitFlag});
    }
  }

  E_UpdateIgnoreHitFlag _updateIgnoreHitFlag = E_UpdateIgnoreHitFlag::DoNothing;
  std::vector<PegAnimationReplacement> _replacements;
};
const engine::Registered<ModifyPegAnimationsAction> registered{"ModifyPegAnimationsAction"};

}  // namespace
}  // namespace N_game
