#include "app/events/GameEventDispatcher.h"
#include "heroes/actions/Action.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// Wins the run. An endless run only finishes its act, and goes on.
class VictorySequenceBeginAction final : public Action {
 public:
  static void describe(engine::Describe<VictorySequenceBeginAction>& type) { type.base<Action>(); }

  void trigger(BoardEventContext&) const override {
    const bool isEndless = RuleMan::any(&RuleDefinition::endlessModeOn);
    GameEventDispatcher::fireEvent(isEndless ? E_GameEvent::EGE_EndlessVictoryTriggered
                                             : E_GameEvent::EGE_VictoryTriggered);
  }
};
const engine::Registered<VictorySequenceBeginAction> registered{"VictorySequenceBeginAction"};

}  // namespace
}  // namespace N_game
