#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

// Adds to a number that the actor remembers. The event's other triggers see the new one.
class ModifyContextEntryAction final : public ActorAction {
 public:
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID, Add, COUNT)

  ModifyContextEntryAction() : ActorAction(ContextNamespace::KEY_SELF) {}

  static void describe(engine::Describe<ModifyContextEntryAction>& type) {
    using Self = ModifyContextEntryAction;
    type.base<ActorAction>()
        .required("contextEntryId", &Self::_contextEntryId)
        .required("modifierType", &Self::_modifierType)
        .field("modifierKey", &Self::_modifierKey)
        .field("modifierValueType", &Self::_modifierValueType)
        .field("modifier", &Self::_modifier)
        .field("intModifier", &Self::_intModifier);
  }

 private:
  void act(const Roles& roles, BoardEventContext& context) const override {
    const ContextEntry* entry = roles.target.findContextEntry(_contextEntryId);
    if (!entry) return;
    const ContextEntry changed = changedBy(*entry, context);
    roles.target.setContextEntry(changed);
    context.modifyLatestContextEntry(changed);
  }

  ContextEntry changedBy(const ContextEntry& entry, const BoardEventContext& context) const {
    const bool isAdded = _modifierType == E_Type::Add;
    if (_modifierValueType != ContextEntry::E_Type::Int) {
      return {_contextEntryId, entry.getFloatValue() + (isAdded ? _modifier : 0)};
    }
    const int modifier = context.get<int>(_modifierKey).value_or(_intModifier);
    return {_contextEntryId, entry.getIntValue() + (isAdded ? modifier : 0)};
  }

  ContextKey _contextEntryId;
  E_Type _modifierType = E_Type::INVALID;
  ContextKey _modifierKey;
  ContextEntry::E_Type _modifierValueType = ContextEntry::E_Type::Float;
  float _modifier = 0;
  int _intModifier = 0;  // where the event has no number under the key
};
const engine::Registered<ModifyContextEntryAction> registered{"ModifyContextEntryAction"};

}  // namespace
}  // namespace N_game
