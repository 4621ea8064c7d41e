#include "app/flow/run/DemoRestartRequest.h"

#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "run/definitions/GameParams.h"

namespace N_game {

bool isDemoRestartRequested() {
  using engine::Key;
  using engine::PadButton;
  if (GameParams::disableDebugCheats()) return false;
  const engine::InputSource& input = engine::services().input;
  if (input.isHeld(Key::Y) && input.isHeld(Key::I) && input.isHeld(Key::P)) return true;
  return std::any_of(input.pads().begin(), input.pads().end(), [](const auto& pad) {
    return pad.isHeld(PadButton::LeftStick) && pad.isHeld(PadButton::RightStick);
  });
}

}  // namespace N_game
