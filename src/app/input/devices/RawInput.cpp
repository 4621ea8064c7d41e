#include "app/input/devices/RawInput.h"

namespace N_game {
namespace {

using engine::InputSource;
using engine::Key;
using engine::PadAxis;
using engine::PadButton;
using engine::Vec2;
using Code = ControlKeys::E_Code;

constexpr float restingNoise = 0.08f;  // what a worn stick tells while nobody touches it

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
bool isButtonHeld(const InputSource& input, Button button) {
  return input.isHeld(button) || input.wasPressed(button);
}

float held(const InputSource::Pad& pad, PadButton button) {
  return pad.isHeld(button) || pad.wasPressed(button) ? 1.0f : 0.0f;
}

Vec2 withoutNoise(Vec2 value) { return glm::length(value) < restingNoise ? Vec2(0) : value; }

}  // namespace

bool isHeld(const InputSource& input, Code code) {
  if (code == Code::MouseButton0) return isButtonHeld(input, engine::MouseButton::Left);
  if (code == Code::MouseButton1) return isButtonHeld(input, engine::MouseButton::Right);
  const Key key = keyOf(code);
  return key != Key::None && isButtonHeld(input, key);
}

Vec2 readPad(const InputSource::Pad& pad, Code code) {
  switch (code) {
    case Code::Thumbstick0:
      return withoutNoise({pad.axis(PadAxis::LeftX), pad.axis(PadAxis::LeftY)});
    case Code::Thumbstick1:
      return withoutNoise({pad.axis(PadAxis::RightX), pad.axis(PadAxis::RightY)});
    case Code::Dpad:
      return {held(pad, PadButton::Right) - held(pad, PadButton::Left),
              held(pad, PadButton::Up) - held(pad, PadButton::Down)};
    case Code::LeftTrigger:
      return withoutNoise({pad.axis(PadAxis::LeftTrigger), 0});
    case Code::RightTrigger:
      return withoutNoise({pad.axis(PadAxis::RightTrigger), 0});
    case Code::LeftBumper:
      return {held(pad, PadButton::LeftBumper), 0};
    case Code::RightBumper:
      return {held(pad, PadButton::RightBumper), 0};
    case Code::OptionButton0:
      return {held(pad, PadButton::View), 0};
    case Code::OptionButton1:
      return {held(pad, PadButton::Menu), 0};
    case Code::ControllerButton0:
      return {held(pad, PadButton::South), 0};
    case Code::ControllerButton1:
      return {held(pad, PadButton::East), 0};
    case Code::ControllerButton2:
      return {held(pad, PadButton::West), 0};
    case Code::ControllerButton3:
      return {held(pad, PadButton::North), 0};
    default:
      return {0, 0};
  }
}

const InputSource::Pad* findPad(const InputSource& input, Code code) {
  for (const InputSource::Pad& pad : input.pads()) {
    if (readPad(pad, code) != Vec2(0)) return &pad;
  }
  return nullptr;
}

}  // namespace N_game
