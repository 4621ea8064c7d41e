#pragma once

#include <optional>

#include "app/input/ControlKeys.h"
#include "engine/input/InputSource.h"

namespace N_game {

// Whether the key or mouse button of that code is held, if only for a part of this frame. False for
// codes of other devices.
bool isHeld(const engine::InputSource& input, ControlKeys::E_Code code);

std::optional<engine::PadButton> padButtonOf(ControlKeys::E_Code code);
bool isHeld(const engine::InputSource::Pad& pad, engine::PadButton button);

}  // namespace N_game
