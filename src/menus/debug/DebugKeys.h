#pragma once

#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "run/definitions/GameParams.h"

namespace N_game {

// What developers press while they hold a Control and a Shift key.
inline bool isDebugKeyPressed(engine::Key key) {
  using engine::Key;
  if (GameParams::disableDebugCheats()) return false;
  const engine::InputSource& input = engine::services().input;
  const bool hasControl = input.isHeld(Key::LeftControl) || input.isHeld(Key::RightControl);
  const bool hasShift = input.isHeld(Key::LeftShift) || input.isHeld(Key::RightShift);
  return hasControl && hasShift && input.wasPressed(key);
}

}  // namespace N_game
