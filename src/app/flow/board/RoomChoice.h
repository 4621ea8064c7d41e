#pragma once

#include "app/flow/board/GameSetupInfo.h"

namespace N_game {

// Decides what the room that the hero enters next holds: its node, board, background and dialog.
// Every seeded draw here belongs to the run's seed: one more or fewer changes all that follows.
// A room that can't be had comes back without scenes.
GameSetupInfo chooseRoom(bool isLoadingSavedGame);

}  // namespace N_game
