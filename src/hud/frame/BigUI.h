#pragma once

#include "run/definitions/GameParams.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {

// Whether screens take their larger layout, for what is held in the hand.
inline bool needsBigUI() {
  return ConsoleHelper::PlatformSpecificProperties.NeedsBigUI || GameParams::testBigUIMode();
}

}  // namespace N_game
