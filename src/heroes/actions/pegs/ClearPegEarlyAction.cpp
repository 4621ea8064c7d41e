#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/pegs/PegState.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

constexpr int hitsToBeGone = 6;  // more than any peg bears once it is defeated

// Takes a defeated peg off the board before the shot ends.
class ClearPegEarlyAction final : public Action {
 public:
  static void describe(engine::Describe<ClearPegEarlyAction>& type) {
    type.base<Action>().required("targetPegKey", &ClearPegEarlyAction::_targetPegKey);
  }

  void trigger(BoardEventContext& context) const override {
    const BoardActor* actor = context.getObject<BoardActor>(_targetPegKey);
    if (!actor || !actor->peg()) return;
    actor->peg()->setReadyForEarlyRemoval();
    for (int i = 0; i < hitsToBeGone; ++i) actor->peg()->trackCollision();
  }

 private:
  ContextKey _targetPegKey;
};
const engine::Registered<ClearPegEarlyAction> registered{"ClearPegEarlyAction"};

}  // namespace
}  // namespace N_game
