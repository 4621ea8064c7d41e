#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// Tells that something was hit on which a potion imp may sit.
class PotionImpCollisionAction final : public Action {
 public:
  static void describe(engine::Describe<PotionImpCollisionAction>& type) {
    type.base<Action>().field("perchActorKey", &PotionImpCollisionAction::_perchActorKey);
  }

  void trigger(BoardEventContext& context) const override {
    BoardActor* perch = context.getActor(_perchActorKey);
    if (!perch) return;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PotionImpPerchHit,
                                   PotionImpCollisionData{perch});
  }

 private:
  ContextKey _perchActorKey = ContextNamespace::KEY_SELF;
};
const engine::Registered<PotionImpCollisionAction> registered{"PotionImpCollisionAction"};

}  // namespace
}  // namespace N_game
