#include "heroes/actions/flow/ActionTimers.h"

#include "heroes/actions/flow/TimerTriggerAction.h"

namespace N_game {

void ActionTimers::start(const TimerTriggerAction& action, const BoardEventContext& context) {
  if (!_singleton) return;
  auto& countdowns = _singleton->_countdowns;
  std::erase_if(countdowns, [&](const Countdown& old) { return old.action == &action; });
  countdowns.push_back({&action, action.time(), context});
}

void ActionTimers::reset() {
  if (_singleton) _singleton->_countdowns.clear();
}

// Finished countdowns leave the list first: their actions may start them again, or reset all.
void ActionTimers::onFrame(float time) {
  for (Countdown& countdown : _countdowns) countdown.timeLeft -= time;
  const auto over =
      std::stable_partition(_countdowns.begin(), _countdowns.end(),
                            [](const Countdown& countdown) { return countdown.timeLeft > 0; });
  std::vector<Countdown> finished(std::make_move_iterator(over),
                                  std::make_move_iterator(_countdowns.end()));
  _countdowns.erase(over, _countdowns.end());
  for (Countdown& countdown : finished) countdown.action->onTimeOver(countdown.context);
}

}  // namespace N_game
