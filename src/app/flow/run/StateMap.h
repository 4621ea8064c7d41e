#pragma once

#include "app/flow/ApplicationState.h"
#include "app/flow/board/GameSetupInfo.h"

namespace N_game {

// The map screen, between two rooms. Chooses the next room's board while the map is shown.
class StateMap final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  void continueToBoard();

  GameSetupInfo _setupInfo;
  bool _isLoadingSavedGame = false;
};

}  // namespace N_game
