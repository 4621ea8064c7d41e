#pragma once

#include "app/flow/board/GameSetupInfo.h"

namespace N_game {

// Starts the run that the profile's test set-up describes, and says which board it begins on.
GameSetupInfo startTestRun();

}  // namespace N_game
