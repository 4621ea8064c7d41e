#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

// Asks for the tally of defeated pegs, once nothing else is being presented.
class StatePresentPegTally : public ApplicationState {
 protected:
  void start() override;
  void update() override;

 private:
  bool _tallyRequested = false;
};

}  // namespace N_game
