#pragma once

#include "heroes/actions/Action.h"

namespace N_game {

// Triggers another action after some seconds.
class TimerTriggerAction final : public Action {
 public:
  static void describe(engine::Describe<TimerTriggerAction>&);

  float time() const { return _time; }
  void trigger(BoardEventContext& context) const override;
  void onTimeOver(BoardEventContext& context) const;

 private:
  void check(const engine::Value& where) const;

  float _time = 0;
  const Action* _actionToTrigger = nullptr;
  bool _mustBeInBallista = false;  // else it lapses
};

}  // namespace N_game
