#include "heroes/actions/Action.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

class AddRuleAction final : public Action {
 public:
  static void describe(engine::Describe<AddRuleAction>& type) {
    type.base<Action>().required("rulesToAdd", &AddRuleAction::_rulesToAdd);
  }
  void trigger(BoardEventContext&) const override {
    for (const RuleDefinition* rule : _rulesToAdd) RuleMan::singleton()->addActiveRule(rule);
  }

 private:
  std::vector<const RuleDefinition*> _rulesToAdd;
};
const engine::Registered<AddRuleAction> registered{"AddRuleAction"};

}  // namespace
}  // namespace N_game
