#include "board/pegs/PegAnimationReplacement.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationClip.h"
#include "heroes/actions/Action.h"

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
class ModifyPegAnimationsAction final : public Action {
 public:
  static void describe(engine::Describe<ModifyPegAnimationsAction>& type) {
    using Self = ModifyPegAnimationsAction;
    type.base<Action>()
        .field("targetActorKey", &Self::_targetActorKey)
        .field("updateIgnoreHitFlag", &Self::_updateIgnoreHitFlag)
        .required("replacements", &Self::_replacements);
  }

  void trigger(BoardEventContext& context) const override {
    const BoardActor* actor = context.getActor(_targetActorKey);
    if (!actor || !actor->peg()) return;
    for (const PegAnimationReplacement& replacement : _replacements) {
      GameEventDispatcher::fireEvent(
          E_GameEvent::EGE_PegAnimationReplacementRequested,
          PegAnimationReplacementRequestedData{.pegIndex = actor->peg()->index(),
                                               .replacement = replacement,
                                               .updateIgnoreHitFlag = _updateIgnoreHitFlag});
    }
  }

 private:
  ContextKey _targetActorKey = ContextNamespace::KEY_TARGET;
  E_UpdateIgnoreHitFlag _updateIgnoreHitFlag = E_UpdateIgnoreHitFlag::DoNothing;
  std::vector<PegAnimationReplacement> _replacements;
};
const engine::Registered<ModifyPegAnimationsAction> registered{"ModifyPegAnimationsAction"};

}  // namespace
}  // namespace N_game
