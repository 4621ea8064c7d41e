#pragma once

#include "app/flow/board/GameSetupInfo.h"

namespace N_game {
struct TestInfo;

// Starts the run that the profile's test set-up describes, and says which board it begins on.
GameSetupInfo startTestRun();

// Parts of it, for other runs: the first before they start, the second after.
void wearRelics(const TestInfo&);
void equipHero(const TestInfo&);

}  // namespace N_game
