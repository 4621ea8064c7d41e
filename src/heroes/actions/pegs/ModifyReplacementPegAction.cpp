#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// Chooses what comes when the peg has gone.
class ModifyReplacementPegAction final : public Action {
 public:
  static void describe(engine::Describe<ModifyReplacementPegAction>& type) {
    using Self = ModifyReplacementPegAction;
    type.base<Action>()
        .field("actorKey", &Self::_actorKey)
        .required("pegToReplaceWith", &Self::_pegToReplaceWith);
  }

  void trigger(BoardEventContext& context) const override {
    const BoardActor* actor = context.getObject<BoardActor>(_actorKey);
    if (actor && actor->peg()) actor->peg()->setReplacementPeg(_pegToReplaceWith);
  }

 private:
  ContextKey _actorKey = ContextNamespace::KEY_SELF;
  const PegDefinition* _pegToReplaceWith = nullptr;
};
const engine::Registered<ModifyReplacementPegAction> registered{"ModifyReplacementPegAction"};

}  // namespace
}  // namespace N_game
