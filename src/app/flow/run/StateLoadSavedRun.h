#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

// Goes on with the run that the slot holds.
class StateLoadSavedRun final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;
  void update() override;

 private:
  bool _failedToLoad = false;
};

}  // namespace N_game
