#pragma once

#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {

// What the leaderboards keep of the run that ends now.
PlayerInfoSnapshot takeRunSnapshot(bool isVictory);

}  // namespace N_game
