#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "engine/system/Log.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

constexpr int mostPasses = 10'000;

// Does its actions again and again while the condition holds. They must end that directly: events
// that they fire are answered only after the loop.
class WhileAction final : public Action {
 public:
  static void describe(engine::Describe<WhileAction>& type) {
    type.base<Action>()
        .required("condition", &WhileAction::_condition)
        .required("actions", &WhileAction::_actions);
  }

  void trigger(BoardEventContext& context) const override {
    for (int pass = 0; _condition->evaluate(context); ++pass) {
      if (pass == mostPasses) {
        return engine::log().warning("The action \"" + name() + "\" never comes to its end.");
      }
      for (const Action* action : _actions) action->trigger(context);
    }
  }

  void getStats(std::vector<const Stat*>& stats) const override {
    for (const Action* action : _actions) action->getStats(stats);
  }

 private:
  const Condition* _condition = nullptr;
  std::vector<const Action*> _actions;
};
const engine::Registered<WhileAction> registered{"WhileAction"};

}  // namespace
}  // namespace N_game
