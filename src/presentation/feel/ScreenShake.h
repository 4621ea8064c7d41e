#pragma once

#include "engine/data/Math.h"

namespace N_game {

// Pushes the board's camera, if the player lets it shake. A strength of 1 is that of a hit on the
// hero; of two pushes in one moment the stronger one is felt.
void shakeBoard(const engine::Vec3& direction, float strength = 1);

}  // namespace N_game
