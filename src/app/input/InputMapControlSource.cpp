#include "app/input/InputMapControlSource.h"

#include "app/input/ControlFrame.h"
#include "app/input/RawKeys.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"
#include "services/ConsoleHelper.h"

namespace N_game {
namespace {

using engine::PadAxis;
using engine::PadButton;
using engine::Vec2;

constexpr float restingNoise = 0.08f;  // what a worn stick tells while nobody touches it

const engine::InputSource& input() { return engine::services().input; }

bool isKeyboardIgnored() { return ConsoleHelper::PlatformSpecificProperties.IgnoreKeyboardInput; }

bool isCommandHeld() {
  return input().isHeld(engine::Key::LeftCommand) || input().isHeld(engine::Key::RightCommand);
}

ControllerType typeOf(std::string name) {
  std::transform(name.begin(), name.end(), name.begin(),
                 [](unsigned char c) { return tolower(c); });
  const auto has = [&](std::string_view part) { return name.find(part) != std::string::npos; };
  if (has("xbox") || has("xinput")) return ControllerType::XboxOne;
  if (has("dualshock 4") || has("dualshock 5")) return ControllerType::PS4;
  if (has("wireless controller touchpad")) return ControllerType::PS4;
  if (has("mfi")) return ControllerType::MFI;
  return ControllerType::Other;
}

}  // namespace

bool InputMapControlSource::ForceInputMapEverywhereForTesting = false;
bool InputMapControlSource::UseTouchForForcedTest = true;

void InputMapControlSource::beginFrame(ControlFrame& frame) {
  frame.setActiveControllerId(getLatestControllerId());
  frame.setActiveControllerType(getLatestControllerType());
}

Vec2 InputMapControlSource::read(const Mapping& mapping, const KeyCodes& keyCodes) {
  switch (mapping.signalType) {
    case Signal::Digital1D:
      return {isPressed(keyCodes[0]), 0};
    case Signal::Digital2D:
      return readDirection(keyCodes);
    case Signal::Analog1D:
      return {mapping.processInput(GetAxis1D(keyCodes[0])), 0};
    case Signal::Analog2D:
      return mapping.processInput(GetAxis2D(keyCodes[0]));
    case Signal::ScreenRelativeOffset:
      if (isKeyboardIgnored() || _useTouchInsteadOfMouse) return {0, 0};
      return mapping.processInput(pointer());
    default:
      return {0, 0};
  }
}

bool InputMapControlSource::isPressed(Code code) {
  return (!isKeyboardIgnored() && isKeyPressed(code)) || GetButtonWrapper(code);
}

// A click with the command key is the right button's, for mice that have one only.
bool InputMapControlSource::isKeyPressed(Code code) const {
  const bool isMouse = code == Code::MouseButton0 || code == Code::MouseButton1;
  if (!isMouse) return isHeld(input(), code);
  if (_useTouchInsteadOfMouse) return false;
  if (!isCommandHeld()) return isHeld(input(), code);
  return code == Code::MouseButton1 &&
         (isHeld(input(), Code::MouseButton0) || isHeld(input(), Code::MouseButton1));
}

Vec2 InputMapControlSource::readDirection(const KeyCodes& keyCodes) {
  if (!isKeyboardIgnored()) {
    const Vec2 keys = direction(keyCodes, [](Code code) { return isHeld(input(), code); });
    if (keys != Vec2(0)) return keys;
  }
  return direction(keyCodes, [this](Code code) { return GetButtonWrapper(code); });
}

// Controllers

// The first value that is not zero. Its controller is the one that the player uses.
template <class Read>
float InputMapControlSource::readFromAnyController(Read read) {
  for (const Pad& pad : input().pads()) {
    const float value = read(pad);
    if (std::abs(value) < restingNoise) continue;
    setLastPlayer(pad);
    return value;
  }
  return 0;
}

bool InputMapControlSource::GetButtonWrapper(Code code) {
  const std::optional<PadButton> button = padButtonOf(code);
  return button && readFromAnyController([&](const Pad& pad) { return isHeld(pad, *button); });
}

float InputMapControlSource::GetAxis1D(Code code) {
  if (code == Code::MouseWheel) return _useTouchInsteadOfMouse ? 0 : input().wheel();
  if (code != Code::LeftTrigger && code != Code::RightTrigger) return 0;
  const PadAxis axis = code == Code::LeftTrigger ? PadAxis::LeftTrigger : PadAxis::RightTrigger;
  return readFromAnyController([&](const Pad& pad) { return pad.axis(axis); });
}

Vec2 InputMapControlSource::GetAxis2D(Code code) {
  const auto stick = [this](PadAxis x, PadAxis y) {
    return Vec2(readFromAnyController([&](const Pad& pad) { return pad.axis(x); }),
                readFromAnyController([&](const Pad& pad) { return pad.axis(y); }));
  };
  const auto cross = [this](PadButton positive, PadButton negative) {
    return readFromAnyController([&](const Pad& pad) {
      return static_cast<float>(isHeld(pad, positive)) - static_cast<float>(isHeld(pad, negative));
    });
  };
  switch (code) {
    case Code::Thumbstick0:
      return stick(PadAxis::LeftX, PadAxis::LeftY);
    case Code::Thumbstick1:
      return stick(PadAxis::RightX, PadAxis::RightY);
    case Code::Dpad:
      return {cross(PadButton::Right, PadButton::Left), cross(PadButton::Up, PadButton::Down)};
    default:
      return {0, 0};
  }
}

void InputMapControlSource::setLastPlayer(const Pad& pad) {
  if (pad.id == _lastPlayer) return;
  _lastPlayer = pad.id;
  _lastPlayerType = typeOf(pad.name);
}

bool InputMapControlSource::isLastPlayerHere() const {
  const auto& pads = input().pads();
  return std::any_of(pads.begin(), pads.end(),
                     [this](const Pad& pad) { return pad.id == _lastPlayer; });
}

int InputMapControlSource::getLatestControllerId() const {
  return isLastPlayerHere() ? _lastPlayer : -1;
}

ControllerType InputMapControlSource::getLatestControllerType() const {
  return isLastPlayerHere() ? _lastPlayerType : ControllerType::Undefined;
}

}  // namespace N_game
