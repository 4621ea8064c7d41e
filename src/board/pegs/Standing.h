#pragma once

#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"

namespace N_game {

// Must fall, and hasn't yet.
inline bool stands(const PegState& peg) { return peg.isDefeatRequiredToExit() && peg.health() > 0; }

// Or will turn into somebody who must.
inline bool keepsExitsShut(const PegState& peg) {
  return stands(peg) || peg.hasReplacementPegThatsRequiredForExit();
}

// All monsters of a kind share a card. It shows the attack of the strongest one that is left.
inline std::optional<int> hardestHitOf(const std::string& kind) {
  std::optional<int> hardest;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->getUIDefinitionID() != kind || peg->health() <= 0) continue;
    hardest = std::max(hardest, std::optional<int>(peg->getStatValue(Stat::E_Type::AttackPower)));
  }
  return hardest;
}

}  // namespace N_game
