#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroModel.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// Somebody stands still as a statue, or moves again.
class FreezeModelAction final : public Action {
 public:
  static void describe(engine::Describe<FreezeModelAction>& type) {
    type.base<Action>()
        .required("targetKey", &FreezeModelAction::_targetKey)
        .required("shouldFreeze", &FreezeModelAction::_shouldFreeze);
  }

  void trigger(BoardEventContext& context) const override {
    BoardActor* actor = context.getObject<BoardActor>(_targetKey);
    if (!actor || (!actor->peg() && !actor->hero())) return;
    if (actor->peg()) {
      if (PegModel* model = actor->peg()->model()) model->setFreezeState(_shouldFreeze);
    } else if (HeroModel* model = actor->object().getInChildren<HeroModel>(true)) {
      model->setFreezeState(_shouldFreeze);
    }
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ModelFreezeStateChanged,
        ModelFreezeStateChangedData{.modelActor = actor, .isFrozen = _shouldFreeze});
  }

 private:
  ContextKey _targetKey;
  bool _shouldFreeze = false;
};
const engine::Registered<FreezeModelAction> registered{"FreezeModelAction"};

}  // namespace
}  // namespace N_game
