#pragma once

#include "board/events/ContextKey.h"
#include "heroes/actions/Action.h"

namespace N_game {

class BoardActor;

// An action on an actor that the event names. Content says under which keys to find everyone; a
// level that the event doesn't know is 0, a count of stacks 1. Nothing happens without a target.
class ActorAction : public Action {
 public:
  static void describe(engine::Describe<ActorAction>&);
  void trigger(BoardEventContext& context) const final;
  const ContextKey& targetKey() const { return _targetActorKey; }

  struct Roles {
    BoardActor& target;
    BoardActor* source;      // none, or who does it
    BoardActor* instigator;  // none, or who began it all
    int level;
    int stacks;
  };

 protected:
  std::optional<Roles> findRoles(const BoardEventContext& context) const;
  virtual void act(const Roles& roles, BoardEventContext& context) const = 0;

  ActorAction();
  explicit ActorAction(ContextKey target) : ActorAction() { _targetActorKey = std::move(target); }

 private:
  ContextKey _targetActorKey, _sourceActorKey, _instigatorActorKey, _levelKey, _stackCountKey;
};

}  // namespace N_game
