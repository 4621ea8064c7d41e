#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// The parts of the board's screen that a finger can act in.
ENGINE_ENUM(E_TouchArea, int, INVALID = -1, Default, Aim, Left, Right)

}  // namespace N_game
