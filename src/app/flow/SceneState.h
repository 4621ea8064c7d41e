#pragma once

#include "app/flow/ApplicationState.h"
#include "engine/objects/Engine.h"

namespace N_game {

// A state with a scene of its own: it loads it on entry, in place of all others, and goes on when
// the scene stands.
class SceneState : public ApplicationState {
 protected:
  enum class Indicator { Shown, Hidden };  // the loading figure

  void loadScene(std::string_view name, Indicator indicator = Indicator::Shown);
  virtual void onSceneLoaded() = 0;
  virtual void onSceneFailed();

  void update() override;

 private:
  engine::SceneLoadRef _load;
  Indicator _indicator = Indicator::Shown;
};

}  // namespace N_game
