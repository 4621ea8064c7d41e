#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// What the player has in hands.
ENGINE_ENUM(E_Device, int, INVALID = -1, KeyboardMouse, Controller, Touch, COUNT)

ENGINE_ENUM(ControllerType, int, Undefined, XboxOne, PS4, MFI, Other)

}  // namespace N_game
