#pragma once

#include "engine/data/Enum.h"

namespace N_game {

ENGINE_ENUM(E_RunType, int, INVALID = -1, Normal, DailyPuzzle, WeeklyChallenge, Prestige)

}  // namespace N_game
