#pragma once

#include <map>

#include "engine/data/Math.h"
#include "heroes/abilities/ActionPattern.h"

namespace N_game {

class BoardActor;
class BoardEventContext;

ENGINE_ENUM(E_ActionActivationPhase, int, INVALID = -1, AbilityActivated, AbilityInterrupted,
            AbilityDeactivated, COUNT)

// The monsters that the activations of one ability have chosen, so that each goes for another.
class TargetedMonsters {
 public:
  int choose();  // the peg index of an active monster, or -1
  void forget() { _indices.clear(); }

 private:
  std::vector<int> _indices;
};

// Plays one pattern for an ability. An action may end the ability meanwhile, so the ability must
// keep an activator alive until its call has returned.
class ActionActivator {
 public:
  ActionActivator(BoardActor& caster, int level, TargetedMonsters& targetedMonsters,
                  E_ActionActivationPhase phase, const ActionPattern& pattern,
                  const engine::Vec2& direction);

  void activate();
  void process(float deltaGameTime, float deltaSimTime);
  bool isComplete() const;
  void complete();  // does all that is left
  void deactivate(bool wasInterrupted);

  E_ActionActivationPhase activationPhase() const { return _activationPhase; }
  bool wasInterrupted() const { return _wasInterrupted; }

 private:
  void fireEventsUntil(float endTime);
  void fillContext(BoardEventContext& context) const;
  BoardActor* findTarget(const ActionPattern::SequenceAction& entry);
  int requestRandomMonsterTargetIndex();

  E_ActionActivationPhase _activationPhase;
  const ActionPattern& _actionPattern;
  engine::Ref<BoardActor> _caster;
  int _level;
  TargetedMonsters& _targetedMonsters;
  engine::Vec2 _direction;  // of length 1 or 0
  float _timeLeft;
  int _randomMonsterIndex = -1;  // the same for all its actions
  std::size_t _currentEventIndex = 0;
  bool _wasInterrupted = false;
};

}  // namespace N_game
