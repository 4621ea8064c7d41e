#include "heroes/actions/actors/RemoveBuffAction.h"

#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

const engine::Registered<RemoveBuffAction> registered{"RemoveBuffAction"};

}  // namespace

void RemoveBuffAction::describe(engine::Describe<RemoveBuffAction>& type) {
  using Self = RemoveBuffAction;
  type.base<ActorAction>()
      .field("stacksToRemoveKey", &Self::_stacksToRemoveKey)
      .field("stacksToRemoveValue", &Self::_stacksToRemoveValue)
      .field("shouldRemoveAllStacks", &Self::_shouldRemoveAllStacks)
      .required("definition", &Self::_definition)
      .field("additionalDefinitions", &Self::_additionalDefinitions);
}

void RemoveBuffAction::act(const Roles& roles, BoardEventContext& context) const {
  const std::optional<int> count = countFor(context);
  if (!count) return;
  const auto remove = [&](const BuffDefinition* definition) {
    BuffMan::removeBuff({.definition = definition,
                         .uniqueId = definition->name(),
                         .stackCount = *count,
                         .shouldRemoveAllStacks = _shouldRemoveAllStacks,
                         .target = &roles.target});
  };
  remove(_definition);
  for (const BuffDefinition* definition : _additionalDefinitions) remove(definition);
}

// None when neither the action nor the event says how many. 0 means whole records to the buffs,
// whose last actions rely on it.
std::optional<int> RemoveBuffAction::countFor(const BoardEventContext& context) const {
  if (_shouldRemoveAllStacks) return 0;
  if (_stacksToRemoveValue > 0) return _stacksToRemoveValue;
  return context.get<int>(_stacksToRemoveKey);
}

}  // namespace N_game
