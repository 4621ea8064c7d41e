#pragma once

#include "app/flow/ApplicationState.h"
#include "app/flow/board/GameSetupInfo.h"

namespace N_game {

// Fills a board that has just been loaded: afresh, or as it was saved.
class StateSetup final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;
  void update() override;

 private:
  void populate();

  GameSetupInfo _setupInfo;
  bool _failedToLoad = false;
};

}  // namespace N_game
