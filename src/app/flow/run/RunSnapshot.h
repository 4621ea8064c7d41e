#pragma once

#include <optional>

#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {

// What the leaderboards keep of the run that ends now.
PlayerInfoSnapshot takeRunSnapshot(bool isVictory);
// The same of the run in the save, as long as its relics are worn. None: it counts for no records.
std::optional<PlayerInfoSnapshot> takeSnapshotOfStoredRun();

}  // namespace N_game
