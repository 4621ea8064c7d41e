#pragma once

#include "engine/data/Math.h"

namespace N_game {

// Pushes the board's camera, if the player lets it shake.
void shakeBoard(const engine::Vec3& direction);

}  // namespace N_game
