#pragma once

#include "board/events/BoardEventContext.h"
#include "engine/objects/Component.h"

namespace N_game {

class TimerTriggerAction;

// Counts down to the actions that wait for their time. They outlast a board, as the hero does, but
// not a run.
class ActionTimers final : public engine::Component {
 public:
  // An action has one countdown: a new one takes its place.
  static void start(const TimerTriggerAction& action, const BoardEventContext& context);
  static void reset();

 protected:
  void onCreated() override { _singleton = this; }
  void onFrame(float time) override;

 private:
  struct Countdown {
    const TimerTriggerAction* action;
    float timeLeft;
    BoardEventContext context;  // a copy: the event's own is soon reused for another event
  };

  std::vector<Countdown> _countdowns;
  static inline engine::Ref<ActionTimers> _singleton;
};

}  // namespace N_game
