#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

// Shows the one object that belongs to the device in the player's hands.
class ActiveDeviceToggler final : public engine::Component {
 public:
  static void describe(engine::Describe<ActiveDeviceToggler>&);

 protected:
  void onEnabled() override;
  void onDisabled() override;

 private:
  void apply();

  std::vector<engine::Ref<engine::SceneObject>> _targets;  // by device; may have gaps and doubles
};

}  // namespace N_game
