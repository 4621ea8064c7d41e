#pragma once

#include "app/flow/board/StatePresentPegTally.h"
#include "app/flow/board/StateTimedAction.h"

namespace N_game {

// Closes a round: the monsters' buffs, the tally and scarabs in flight; then the next one.
class StateResolution final : public ApplicationState {
 public:
  StateResolution();

  // The last round that a rule allows is over, and somebody still stands.
  static bool isOutOfTurns();
  static bool isLost();  // by that, or by the hero's health

 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  int _scarabsFlying = 0;
  bool _isScorePresentationComplete = false;
};

class StatePresentMonsterRoundEndBuffEffects final : public StateRoundEndBuffEffects {
 protected:
  void onCompletion() override;
};

}  // namespace N_game
