#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Its object is there only at shows.
class DemoModeDisableSelfHelper final : public engine::Component {
 protected:
  void onStart() override;
};

}  // namespace N_game
