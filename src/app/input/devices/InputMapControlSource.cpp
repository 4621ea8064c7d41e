#include "app/input/devices/InputMapControlSource.h"

#include "app/input/ControlFrame.h"
#include "app/input/devices/RawInput.h"
#include "engine/data/Lowered.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

using engine::Vec2;

const engine::InputSource& input() { return engine::services().input; }

bool isKeyboardIgnored() { return ConsoleHelper::PlatformSpecificProperties.IgnoreKeyboardInput; }

bool isCommandHeld() {
  return input().isHeld(engine::Key::LeftCommand) || input().isHeld(engine::Key::RightCommand);
}

ControllerType typeOf(const std::string& padName) {
  const std::string name = engine::lowered(padName);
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
  const auto& pads = input().pads();
  const bool isHere = std::any_of(pads.begin(), pads.end(),
                                  [this](const auto& pad) { return pad.id == _controllerId; });
  if (!isHere) {
    _controllerId = -1;
    _controllerType = ControllerType::Undefined;
  }
  frame.setActiveControllerId(_controllerId);
  frame.setActiveControllerType(_controllerType);
}

Vec2 InputMapControlSource::read(const Mapping& mapping, const KeyCodes& keyCodes) {
  switch (mapping.signalType) {
    case Signal::Digital1D:
      return {isPressed(keyCodes[0]), 0};
    case Signal::Digital2D:
      return readDirection(keyCodes);
    case Signal::Analog1D:
      if (keyCodes[0] == Code::MouseWheel) {
        return {_useTouchInsteadOfMouse ? 0 : mapping.processInput(input().wheel()), 0};
      }
      return {mapping.processInput(readController(keyCodes[0]).x), 0};
    case Signal::Analog2D:
      return mapping.processInput(readController(keyCodes[0]));
    case Signal::ScreenRelativeOffset:
      if (isKeyboardIgnored() || _useTouchInsteadOfMouse) return {0, 0};
      return mapping.processInput(pointer());
    default:
      return {0, 0};
  }
}

bool InputMapControlSource::isPressed(Code code) {
  return (!isKeyboardIgnored() && isKeyPressed(code)) || readController(code).x != 0;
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
  return direction(keyCodes, [this](Code code) { return readController(code).x != 0; });
}

// The player is holding the first controller on which this button or stick is used.
Vec2 InputMapControlSource::readController(Code code) {
  const engine::InputSource::Pad* pad = findPad(input(), code);
  if (!pad) return {0, 0};
  if (pad->id != _controllerId) {
    _controllerId = pad->id;
    _controllerType = typeOf(pad->name);
  }
  return readPad(*pad, code);
}

}  // namespace N_game
