#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

// Sends a hero's first run to the tutorial board.
class StateLoadTutorial final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;
};

}  // namespace N_game
