#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Keeps its object for shows: in the game itself it goes.
class DemoModeDisableSelfHelper final : public engine::Component {
 protected:
  void onStart() override;
};

}  // namespace N_game
