#pragma once

#include "heroes/actions/ActorAction.h"

namespace N_game {

class BuffDefinition;

// Takes stacks of buffs from the target.
class RemoveBuffAction final : public ActorAction {
 public:
  static void describe(engine::Describe<RemoveBuffAction>&);

 private:
  void act(const Roles& roles, BoardEventContext& context) const override;
  std::optional<int> countFor(const BoardEventContext& context) const;

  ContextKey _stacksToRemoveKey{"STACKCOUNT"};
  int _stacksToRemoveValue = 0;  // 0: as many as the event says
  bool _shouldRemoveAllStacks = false;
  const BuffDefinition* _definition = nullptr;
  std::vector<const BuffDefinition*> _additionalDefinitions;
};

}  // namespace N_game
