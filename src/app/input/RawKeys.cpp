#include "app/input/RawKeys.h"

namespace N_game {
namespace {

using engine::Key;
using engine::PadButton;
using Code = ControlKeys::E_Code;

Key keyOf(Code code) {
  const auto inRow = [&](Key first, Code firstCode) {
    return static_cast<Key>(static_cast<int>(first) + static_cast<int>(code) -
                            static_cast<int>(firstCode));
  };
  if (code >= Code::A && code <= Code::Z) return inRow(Key::A, Code::A);
  if (code >= Code::N0 && code <= Code::N9) return inRow(Key::Digit0, Code::N0);
  switch (code) {
    case Code::Escape:
      return Key::Escape;
    case Code::Space:
      return Key::Space;
    case Code::Enter:
      return Key::Enter;
    case Code::UpArrow:
      return Key::Up;
    case Code::RightArrow:
      return Key::Right;
    case Code::DownArrow:
      return Key::Down;
    case Code::LeftArrow:
      return Key::Left;
    case Code::LeftShift:
      return Key::LeftShift;
    case Code::RightShift:
      return Key::RightShift;
    case Code::LeftControl:
      return Key::LeftControl;
    case Code::RightControl:
      return Key::RightControl;
    case Code::Backspace:
      return Key::Backspace;
    default:
      return Key::None;
  }
}

template <class Button>
bool isButtonHeld(const engine::InputSource& input, Button button) {
  return input.isHeld(button) || input.wasPressed(button);
}

}  // namespace

bool isHeld(const engine::InputSource& input, Code code) {
  if (code == Code::MouseButton0) return isButtonHeld(input, engine::MouseButton::Left);
  if (code == Code::MouseButton1) return isButtonHeld(input, engine::MouseButton::Right);
  const Key key = keyOf(code);
  return key != Key::None && isButtonHeld(input, key);
}

std::optional<PadButton> padButtonOf(Code code) {
  switch (code) {
    case Code::LeftBumper:
      return PadButton::LeftBumper;
    case Code::RightBumper:
      return PadButton::RightBumper;
    case Code::OptionButton0:
      return PadButton::View;
    case Code::OptionButton1:
      return PadButton::Menu;
    case Code::ControllerButton0:
      return PadButton::South;
    case Code::ControllerButton1:
      return PadButton::East;
    case Code::ControllerButton2:
      return PadButton::West;
    case Code::ControllerButton3:
      return PadButton::North;
    default:
      return std::nullopt;
  }
}

bool isHeld(const engine::InputSource::Pad& pad, PadButton button) {
  return pad.isHeld(button) || pad.wasPressed(button);
}

}  // namespace N_game
