#pragma once

#include "board/events/ContextKey.h"
#include "engine/data/Describe.h"

namespace N_game {

class Action;
class Condition;
class PegDefinition;
class Stat;

// The game's clock goes on while the board's is slowed or stands.
ENGINE_ENUM(E_Time, int, ET_INVALID = -1, ET_Game, ET_Simulation, ET_COUNT)

// Actions that follow one another by a clock: what an ability does.
class ActionPattern final : public engine::Asset {
 public:
  static constexpr float openEnded = -1;

  ENGINE_MEMBER_ENUM(E_TargetAcquisition, int, INVALID = -1, Self, RandomMonster, RandomActivePeg,
                     ContextEntry, RandomPeg)
  struct SequenceAction {
    static void describe(engine::Describe<SequenceAction>&);

    float time = 0;  // seconds after the pattern's start
    const Condition* optionalCondition = nullptr;
    const Action* action = nullptr;
    E_TargetAcquisition targetAcquisition = E_TargetAcquisition::Self;  // whoever does this
    const PegDefinition* optionalPegConstraint = nullptr;               // for a random peg
    ContextKey optionalContextEntryKey;                                 // of the caster's entry
  };

  static void describe(engine::Describe<ActionPattern>&);

  bool shouldActivateOnInterrupt() const { return _shouldActivateOnInterrupt; }
  bool shouldTriggerAbilityUsedEvent() const { return _shouldTriggerAbilityUsedEvent; }
  bool shouldSkipEventsOnInterruption() const { return _shouldSkipEventsOnInterruption; }
  E_Time timeFrame() const { return _timeFrame; }
  float duration() const { return _duration; }
  const std::vector<SequenceAction>& sequenceActions() const { return _sequenceActions; }
  void getStats(std::vector<const Stat*>& stats) const;

 private:
  void check(const engine::Value& where) const;

  bool _shouldActivateOnInterrupt = false;
  bool _shouldTriggerAbilityUsedEvent = false;
  bool _shouldSkipEventsOnInterruption = false;
  E_Time _timeFrame = E_Time::ET_Game;
  float _duration = 0;  // seconds, or openEnded
  std::vector<SequenceAction> _sequenceActions;
};

}  // namespace N_game
