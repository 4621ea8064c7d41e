#pragma once

#include "app/flow/SceneState.h"

namespace N_game {

// Builds the profile anew after a save from the cloud has taken the place of the local one.
class StateCloudConflictReload final : public SceneState {
 protected:
  void onEnter(const EventArgs& args) override;
  void onSceneLoaded() override;
  void onSceneFailed() override { onSceneLoaded(); }  // the scene is only there to clear the stage
};

}  // namespace N_game
