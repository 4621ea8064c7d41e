#include "heroes/actions/flow/AddRuleAction.h"

#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<AddRuleAction> registered{"AddRuleAction"};

}  // namespace

void AddRuleAction::describe(engine::Describe<AddRuleAction>& type) {
  type.base<Action>().required("rulesToAdd", &AddRuleAction::_rulesToAdd);
}

void AddRuleAction::trigger(BoardEventContext&) const {
  for (const RuleDefinition* rule : _rulesToAdd) RuleMan::singleton()->addActiveRule(rule);
}

}  // namespace N_game
