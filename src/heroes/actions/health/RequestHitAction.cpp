#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// A hit without a touch.
class RequestHitAction final : public Action {
 public:
  static void describe(engine::Describe<RequestHitAction>& type) {
    type.base<Action>()
        .field("hitPerformerKey", &RequestHitAction::_hitPerformerKey)
        .field("hitTargetKey", &RequestHitAction::_hitTargetKey);
  }

  void trigger(BoardEventContext& context) const override {
    BoardActor* performer = context.getActor(_hitPerformerKey);
    BoardActor* target = context.getActor(_hitTargetKey);
    if (performer && target) performer->performHit(*target);
  }

 private:
  ContextKey _hitPerformerKey = ContextNamespace::KEY_INSTIGATOR;
  ContextKey _hitTargetKey = ContextNamespace::KEY_TARGET;
};
const engine::Registered<RequestHitAction> registered{"RequestHitAction"};

}  // namespace
}  // namespace N_game
