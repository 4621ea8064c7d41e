#pragma once

#include "board/pegs/PegState.h"

namespace N_game {

// Must fall, and hasn't yet.
inline bool stands(const PegState& peg) { return peg.isDefeatRequiredToExit() && peg.health() > 0; }

// Or will turn into somebody who must.
inline bool keepsExitsShut(const PegState& peg) {
  return stands(peg) || peg.hasReplacementPegThatsRequiredForExit();
}

}  // namespace N_game
