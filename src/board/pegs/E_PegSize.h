#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// What fits where on a board. There is none of value 0: what has no size fits nowhere.
ENGINE_ENUM(E_PegSize, int, INVALID = -1, Small = 1, Medium, Large, ExtraLarge, COUNT)

}  // namespace N_game
