#pragma once

#include "engine/data/Enum.h"

namespace N_game {

ENGINE_ENUM(E_PegAnimationType, int, INVALID = -1, IdleLoop, FlavorIdleVariant, Windup, Hit,
            HitToIdle, Cast, Cast2, Cast3, COUNT)

}  // namespace N_game
