#pragma once

#include "app/input/ControlKeys.h"
#include "engine/input/InputSource.h"

namespace N_game {

// The devices by key code. What was pressed for only a part of the frame counts as held in it.

// False for codes of other devices than keyboard and mouse.
bool isHeld(const engine::InputSource& input, ControlKeys::E_Code code);

// A button gives 1 or 0 in x, a trigger 0 to 1 in x, sticks and the d-pad a direction.
engine::Vec2 readPad(const engine::InputSource::Pad& pad, ControlKeys::E_Code code);

// The first controller on which that is used, or none.
const engine::InputSource::Pad* findPad(const engine::InputSource& input, ControlKeys::E_Code code);

}  // namespace N_game
