#include "app/texts/StringProcessor.h"
#include "board/BoardActor.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/objects/Template.h"
#include "heroes/actions/Action.h"
#include "heroes/stats/Stat.h"

namespace N_game {
namespace {

// Lets a short text float up from the target.
class SpawnCalloutAction final : public Action {
 public:
  static void describe(engine::Describe<SpawnCalloutAction>& type) {
    using Self = SpawnCalloutAction;
    type.base<Action>()
        .field("targetActorKey", &Self::_targetActorKey)
        .required("callout", &Self::_callout)
        .field("message", &Self::_message)
        .field("insertStatValue", &Self::_insertStatValue)
        .field("valueToInsert", &Self::_valueToInsert);
  }

  void trigger(BoardEventContext& context) const override {
    BoardActor* target = context.getActor(_targetActorKey);
    if (target) CalloutMan::spawnCallout(_callout, target, textFor(*target));
  }

 private:
  std::string textFor(const BoardActor& target) const {
    if (!_insertStatValue) return _message;
    return StringProcessor::decimal(_valueToInsert.getValue(target.level()));
  }

  ContextKey _targetActorKey = ContextNamespace::KEY_TARGET;
  const engine::Template* _callout = nullptr;
  std::string _message;
  bool _insertStatValue = false;  // in place of the message
  Stat _valueToInsert;
};
const engine::Registered<SpawnCalloutAction> registered{"SpawnCalloutAction"};

}  // namespace
}  // namespace N_game
