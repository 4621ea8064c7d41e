#pragma once

namespace N_game {

// For developers: whether the keys are held that abandon a board.
bool isDemoRestartRequested();

}  // namespace N_game
