#include "heroes/abilities/ActionActivator.h"

#include "app/ListEx.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

using N_extensions::ListEx;

constexpr float endOfTime = std::numeric_limits<float>::max();

}  // namespace

// When all monsters have been chosen, any of them is chosen again.
int TargetedMonsters::choose() {
  const auto isActiveMonster = [](int, const PegState& peg) {
    return peg.getIsActive() && peg.isMonster();
  };
  int chosen = ObjectMan::getRandomPegIndex([&](int index, const PegState& peg) {
    return isActiveMonster(index, peg) && !ListEx::Contains(_indices, index);
  });
  if (chosen < 0) chosen = ObjectMan::getRandomPegIndex(isActiveMonster);
  if (chosen >= 0) ListEx::AddUnique(_indices, chosen);
  return chosen;
}

ActionActivator::ActionActivator(BoardActor& caster, int level, TargetedMonsters& targetedMonsters,
                                 E_ActionActivationPhase phase, const ActionPattern& pattern,
                                 const engine::Vec2& direction)
    : _activationPhase(phase),
      _actionPattern(pattern),
      _caster(&caster),
      _level(level),
      _targetedMonsters(targetedMonsters),
      _direction(direction),
      _timeLeft(pattern.duration()) {}

// Begins at time 0, whose actions wait for the first moment that passes.
void ActionActivator::activate() {
  _currentEventIndex = 0;
  process(0, 0);
}

void ActionActivator::process(float deltaGameTime, float deltaSimTime) {
  const bool isOnBoardTime = _actionPattern.timeFrame() == E_Time::ET_Simulation;
  _timeLeft -= isOnBoardTime ? deltaSimTime : deltaGameTime;
  fireEventsUntil(_actionPattern.duration() - _timeLeft);
}

bool ActionActivator::isComplete() const {
  return _actionPattern.duration() != ActionPattern::openEnded && _timeLeft <= 0;
}

void ActionActivator::complete() {
  _timeLeft = 0;
  _wasInterrupted = false;
  fireEventsUntil(endOfTime);
}

void ActionActivator::deactivate(bool wasInterrupted) {
  _timeLeft = 0;
  _wasInterrupted = wasInterrupted;
  if (wasInterrupted && _actionPattern.shouldSkipEventsOnInterruption()) {
    _currentEventIndex = _actionPattern.sequenceActions().size();
  } else {
    fireEventsUntil(endOfTime);
  }
}

// One context for all that is due, so that an action can leave something to the next.
void ActionActivator::fireEventsUntil(float endTime) {
  const auto& actions = _actionPattern.sequenceActions();
  const auto isNextDue = [&] {
    return _currentEventIndex < actions.size() && actions[_currentEventIndex].time < endTime;
  };
  if (!isNextDue()) return;
  BoardEventContext context;
  fillContext(context);
  while (isNextDue() && _caster) {
    const ActionPattern::SequenceAction& entry = actions[_currentEventIndex++];
    context.set(ContextNamespace::KEY_TARGET, engine::Ref<BoardActor>(findTarget(entry)));
    const Condition* condition = entry.optionalCondition;
    if (!condition || condition->evaluate(context)) entry.action->trigger(context);
  }
}

void ActionActivator::fillContext(BoardEventContext& context) const {
  using Key = ContextNamespace;
  if (!_caster) return;
  for (const ContextKey& key : {Key::KEY_INSTIGATOR, Key::KEY_SELF, Key::KEY_SOURCE}) {
    context.set(key, _caster);
  }
  context.set(Key::KEY_DIRECTION, _direction);
  context.set(Key::KEY_LEVEL, _level);
  _caster->applyContextEntries(context);
}

BoardActor* ActionActivator::findTarget(const ActionPattern::SequenceAction& entry) {
  using Way = ActionPattern::E_TargetAcquisition;
  switch (entry.targetAcquisition) {
    case Way::Self:
      return _caster.get();
    case Way::RandomMonster: {
      const PegState* monster = ObjectMan::getPeg(requestRandomMonsterTargetIndex());
      return monster ? monster->boardActor() : nullptr;
    }
    case Way::RandomActivePeg:
      return ObjectMan::getRandomActivePeg(entry.optionalPegConstraint);
    case Way::RandomPeg:
      return ObjectMan::getRandomPeg(entry.optionalPegConstraint);
    case Way::ContextEntry: {
      const ContextEntry* known = _caster->findContextEntry(entry.optionalContextEntryKey);
      return known ? known->getBoardActorValue() : nullptr;
    }
    default:
      return nullptr;
  }
}

int ActionActivator::requestRandomMonsterTargetIndex() {
  if (_randomMonsterIndex < 0) _randomMonsterIndex = _targetedMonsters.choose();
  return _randomMonsterIndex;
}

}  // namespace N_game
