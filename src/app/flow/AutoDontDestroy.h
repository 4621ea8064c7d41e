#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Keeps objects of its scene when the next one is loaded.
class AutoDontDestroy final : public engine::Component {
 public:
  static void describe(engine::Describe<AutoDontDestroy>&);

 protected:
  void onCreated() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> _autoDontDestroyOnLoad;
};

}  // namespace N_game
