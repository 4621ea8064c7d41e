#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

// Lets the actor remember something: another actor of the event, one of its numbers, or a value of
// the action's own.
class SetContextEntryAction final : public ActorAction {
 public:
  SetContextEntryAction() : ActorAction(ContextNamespace::KEY_SELF) {}

  static void describe(engine::Describe<SetContextEntryAction>& type) {
    using Self = SetContextEntryAction;
    type.base<ActorAction>()
        .required("contextEntryId", &Self::_contextEntryId)
        .field("contextEntryBoardActorKeyValue", &Self::_contextEntryBoardActorKeyValue)
        .field("contextEntryIntKeyValue", &Self::_contextEntryIntKeyValue)
        .field("contextEntryValueType", &Self::_contextEntryValueType)
        .field("contextEntryValue", &Self::_contextEntryValue)
        .field("contextEntryBoolValue", &Self::_contextEntryBoolValue)
        .field("contextEntryIntValue", &Self::_contextEntryIntValue)
        .field("contextEntryStringValue", &Self::_contextEntryStringValue);
  }

 private:
  void act(const Roles& roles, BoardEventContext& context) const override {
    BoardActor& actor = roles.target;
    if (!_contextEntryBoardActorKeyValue.isEmpty()) {
      BoardActor* other = context.getActor(_contextEntryBoardActorKeyValue);
      if (other) actor.setBoardActorContextEntry(_contextEntryId, other);
    } else if (!_contextEntryIntKeyValue.isEmpty()) {
      const auto number = context.get<int>(_contextEntryIntKeyValue);
      if (number) actor.setIntContextEntry(_contextEntryId, *number);
    } else {
      setOwnValue(actor);
    }
  }

  void setOwnValue(BoardActor& actor) const {
    using Type = ContextEntry::E_Type;
    switch (_contextEntryValueType) {
      case Type::Bool:
        return actor.setBoolContextEntry(_contextEntryId, _contextEntryBoolValue);
      case Type::Int:
        return actor.setIntContextEntry(_contextEntryId, _contextEntryIntValue);
      case Type::Float:
        return actor.setFloatContextEntry(_contextEntryId, _contextEntryValue);
      case Type::String:
        return actor.setStringContextEntry(_contextEntryId, _contextEntryStringValue);
      default:
        return;
    }
  }

  ContextKey _contextEntryId;
  ContextKey _contextEntryBoardActorKeyValue;
  ContextKey _contextEntryIntKeyValue;
  ContextEntry::E_Type _contextEntryValueType = ContextEntry::E_Type::Float;
  float _contextEntryValue = 0;
  bool _contextEntryBoolValue = false;
  int _contextEntryIntValue = 0;
  std::string _contextEntryStringValue;
};
const engine::Registered<SetContextEntryAction> registered{"SetContextEntryAction"};

}  // namespace
}  // namespace N_game
