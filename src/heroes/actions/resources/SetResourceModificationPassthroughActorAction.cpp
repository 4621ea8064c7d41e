#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// From now on somebody else bears what happens to an actor's health or mana; without anybody, the
// actor does again.
class SetResourceModificationPassthroughActorAction final : public Action {
 public:
  ENGINE_MEMBER_ENUM(E_ResourceType, int, Health, Mana)

  static void describe(engine::Describe<SetResourceModificationPassthroughActorAction>& type) {
    using Self = SetResourceModificationPassthroughActorAction;
    type.base<Action>()
        .field("fromActorKey", &Self::_fromActorKey)
        .field("toActorKey", &Self::_toActorKey)
        .required("resourceType", &Self::_resourceType);
  }

  void trigger(BoardEventContext& context) const override {
    BoardActor* from = context.getActor(_fromActorKey);
    BoardActor* to = context.getActor(_toActorKey);
    if (!from) return;
    if (_resourceType == E_ResourceType::Health) {
      from->setHealthModificationPassthroughTarget(to);
    } else {
      from->setManaModificationPassthroughTarget(to);
    }
  }

 private:
  ContextKey _fromActorKey = ContextNamespace::KEY_SELF;
  ContextKey _toActorKey = ContextNamespace::KEY_OTHER;
  E_ResourceType _resourceType = E_ResourceType::Health;
};
const engine::Registered<SetResourceModificationPassthroughActorAction> registered{
    "SetResourceModificationPassthroughActorAction"};

}  // namespace
}  // namespace N_game
