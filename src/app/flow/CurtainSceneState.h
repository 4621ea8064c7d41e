#pragma once

#include "app/flow/SceneState.h"

namespace N_game {

// A scene that opens and closes the curtain itself, and is told when it has.
class CurtainSceneState : public SceneState {
 protected:
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;
};

}  // namespace N_game
