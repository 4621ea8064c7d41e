#pragma once

#include "board/pegs/PopulatePegs.h"
#include "run/profile/E_RunType.h"

namespace N_game {

class PegProvisioner {
 public:
  // The points that a room may spend on what it is filled with.
  static SpawnAllotment getSpawnAllotment(int roomIndex, E_RunType runType, bool isChaos);
};

}  // namespace N_game
