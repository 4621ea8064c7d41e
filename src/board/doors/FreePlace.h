#pragma once

#include "engine/data/Math.h"

namespace N_game {

class PegState;

// The nearest place on the board where a ball of that radius is not within a peg: where it is, when
// it only touches some.
engine::Vec3 findFreePlace(const engine::Vec3& position, float radius);
// Whether no peg reaches into a ball there; `besides` may.
bool isPlaceFree(const engine::Vec3& position, float radius, const PegState* besides);

}  // namespace N_game
