#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// The panel beside the board tells how hard this monster hits now. Who has fallen says nothing for
// those of its kind that still stand.
class UpdateEnemyUIAttackDisplayAction final : public Action {
 public:
  static void describe(engine::Describe<UpdateEnemyUIAttackDisplayAction>& type) {
    type.base<Action>().field("targetActorKey", &UpdateEnemyUIAttackDisplayAction::_targetActorKey);
  }

  void trigger(BoardEventContext& context) const override {
    const BoardActor* actor = context.getObject<BoardActor>(_targetActorKey);
    const PegState* peg = actor ? actor->peg() : nullptr;
    if (!peg || peg->health() <= 0) return;
    const float attack = peg->getStatValue(Stat::E_Type::AttackPower);
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_UpdateEnemyUIAttackDisplay,
        UpdateEnemyUIAttackDisplayData{.newValue = static_cast<int>(attack),
                                       .pegDefinition = peg->definition()});
  }

 private:
  ContextKey _targetActorKey = ContextNamespace::KEY_SELF;
};
const engine::Registered<UpdateEnemyUIAttackDisplayAction> registered{
    "UpdateEnemyUIAttackDisplayAction"};

}  // namespace
}  // namespace N_game
