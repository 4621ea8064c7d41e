#pragma once

#include "heroes/actions/Action.h"

namespace N_game {

class RuleDefinition;

class AddRuleAction final : public Action {
 public:
  static void describe(engine::Describe<AddRuleAction>& type);
  void trigger(BoardEventContext&) const override;

 private:
  std::vector<const RuleDefinition*> _rulesToAdd;
};

}  // namespace N_game
