#include "heroes/abilities/ActionPattern.h"

#include "board/events/Condition.h"
#include "board/pegs/PegDefinition.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

const engine::Registered<ActionPattern> registered{"ActionPattern"};

}  // namespace

void ActionPattern::SequenceAction::describe(engine::Describe<SequenceAction>& type) {
  using Self = SequenceAction;
  type.field("time", &Self::time)
      .field("optionalCondition", &Self::optionalCondition)
      .required("action", &Self::action)
      .field("targetAcquisition", &Self::targetAcquisition)
      .field("optionalPegConstraint", &Self::optionalPegConstraint)
      .field("optionalContextEntryKey", &Self::optionalContextEntryKey);
}

void ActionPattern::describe(engine::Describe<ActionPattern>& type) {
  using Self = ActionPattern;
  type.base<engine::Asset>()
      .field("shouldActivateOnInterrupt", &Self::_shouldActivateOnInterrupt)
      .field("shouldTriggerAbilityUsedEvent", &Self::_shouldTriggerAbilityUsedEvent)
      .field("shouldSkipEventsOnInterruption", &Self::_shouldSkipEventsOnInterruption)
      .field("timeFrame", &Self::_timeFrame)
      .field("duration", &Self::_duration)
      .required("sequenceActions", &Self::_sequenceActions)
      .check<&Self::check>();
}

void ActionPattern::check(const engine::Value& where) const {
  const bool isInOrder =
      std::is_sorted(_sequenceActions.begin(), _sequenceActions.end(),
                     [](const auto& a, const auto& b) { return a.time < b.time; });
  if (!isInOrder) where.fail("the sequenceActions stand in the order of their time");
}

void ActionPattern::getStats(std::vector<const Stat*>& stats) const {
  for (const SequenceAction& entry : _sequenceActions) entry.action->getStats(stats);
}

}  // namespace N_game
