#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// Save files hold these numbers.
ENGINE_ENUM(E_Hero, int, EH_INVALID = -1, EH_Warrior, EH_Rogue, EH_Wizard, EH_Dryad, EH_COUNT)

}  // namespace N_game
