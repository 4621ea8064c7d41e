#pragma once

#include "engine/data/Math.h"

namespace N_game {

// The nearest place on the board where a ball of that radius is not within a peg: where it is, when
// it only touches some.
engine::Vec3 findFreePlace(const engine::Vec3& position, float radius);

}  // namespace N_game
