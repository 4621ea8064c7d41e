#pragma once

#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {

// What the leaderboards keep of the run that ends now.
PlayerInfoSnapshot takeRunSnapshot(bool isVictory);

// What the lists call a run: its hero's name, in whichever language it was played, or the one that
// its player gave at a show.
std::string nameOfRun(const DatabaseEntry& run);

}  // namespace N_game
