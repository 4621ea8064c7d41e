#include "heroes/actions/ActorAction.h"

#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"

namespace N_game {

ActorAction::ActorAction()
    : _targetActorKey(ContextNamespace::KEY_TARGET),
      _sourceActorKey(ContextNamespace::KEY_SOURCE),
      _instigatorActorKey(ContextNamespace::KEY_INSTIGATOR),
      _levelKey(ContextNamespace::KEY_LEVEL),
      _stackCountKey(ContextNamespace::KEY_STACKCOUNT) {}

void ActorAction::describe(engine::Describe<ActorAction>& type) {
  using Self = ActorAction;
  type.base<Action>()
      .field("targetActorKey", &Self::_targetActorKey)
      .field("sourceActorKey", &Self::_sourceActorKey)
      .field("instigatorActorKey", &Self::_instigatorActorKey)
      .field("levelKey", &Self::_levelKey)
      .field("stackCountKey", &Self::_stackCountKey);
}

void ActorAction::trigger(BoardEventContext& context) const {
  if (const std::optional<Roles> roles = findRoles(context)) act(*roles, context);
}

std::optional<ActorAction::Roles> ActorAction::findRoles(const BoardEventContext& context) const {
  BoardActor* target = context.getActor(_targetActorKey);
  if (!target) return std::nullopt;
  return Roles{.target = *target,
               .source = context.getActor(_sourceActorKey),
               .instigator = context.getActor(_instigatorActorKey),
               .level = context.get<int>(_levelKey).value_or(0),
               .stacks = context.get<int>(_stackCountKey).value_or(1)};
}

}  // namespace N_game
