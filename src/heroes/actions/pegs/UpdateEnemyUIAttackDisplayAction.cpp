#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/Standing.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// The panel beside the board tells how hard monsters of this kind hit now.
class UpdateEnemyUIAttackDisplayAction final : public Action {
 public:
  static void describe(engine::Describe<UpdateEnemyUIAttackDisplayAction>& type) {
    type.base<Action>().field("targetActorKey", &UpdateEnemyUIAttackDisplayAction::_targetActorKey);
  }

  void trigger(BoardEventContext& context) const override {
    const BoardActor* actor = context.getObject<BoardActor>(_targetActorKey);
    const PegState* peg = actor ? actor->peg() : nullptr;
    const std::optional<int> attack = peg ? hardestHitOf(peg->getUIDefinitionID()) : std::nullopt;
    if (!attack) return;
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_UpdateEnemyUIAttackDisplay,
        UpdateEnemyUIAttackDisplayData{.newValue = *attack, .pegDefinition = peg->definition()});
  }

 private:
  ContextKey _targetActorKey = ContextNamespace::KEY_SELF;
};
const engine::Registered<UpdateEnemyUIAttackDisplayAction> registered{
    "UpdateEnemyUIAttackDisplayAction"};

}  // namespace
}  // namespace N_game
