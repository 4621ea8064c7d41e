#include "heroes/actions/Action.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

class RemoveRuleAction final : public Action {
 public:
  static void describe(engine::Describe<RemoveRuleAction>& type) {
    type.base<Action>().required("rulesToRemove", &RemoveRuleAction::_rulesToRemove);
  }
  void trigger(BoardEventContext&) const override {
    for (const RuleDefinition* rule : _rulesToRemove) RuleMan::singleton()->removeRule(rule);
  }

 private:
  std::vector<const RuleDefinition*> _rulesToRemove;
};
const engine::Registered<RemoveRuleAction> registered{"RemoveRuleAction"};

}  // namespace
}  // namespace N_game
