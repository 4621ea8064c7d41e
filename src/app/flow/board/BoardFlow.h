#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

// What several states of a board do alike.

// Whether the hero dies now that its health is zero; a rule decides, and a trinket may cheat death.
// The board stands still from here on; the caller counts down to the run's end.
bool diesAtZeroHealth();

// Whether buffs of the round's end have something to show before the tally.
bool hasRoundEndBuffEffects();

// Leaves the board: a save from the cloud has taken the place of the local one.
void reloadForCloudSave(StateMachine& machine);

// Counts frame time, not the simulation's: the board may be frozen meanwhile.
class Countdown {
 public:
  void start(float seconds) { _left = seconds; }
  void reset() { _left = 0; }
  bool isRunning() const { return _left > 0; }
  bool ends(float frameTime) { return (_left -= frameTime) <= 0; }

 private:
  float _left = 0;
};

}  // namespace N_game
