#include "app/input/devices/EngineControlSource.h"

#include "app/input/devices/RawInput.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

using engine::Vec2;
using Code = ControlKeys::E_Code;

Vec2 readDevices(Code code) {
  const engine::InputSource& input = engine::services().input;
  if (code == Code::MouseWheel) return {input.wheel(), 0};
  if (isHeld(input, code)) return {1, 0};
  const engine::InputSource::Pad* pad = findPad(input, code);
  return pad ? readPad(*pad, code) : Vec2(0);
}

bool isPressed(Code code) { return readDevices(code).x != 0; }

}  // namespace

Vec2 EngineControlSource::read(const Mapping& mapping, const KeyCodes& keyCodes) {
  switch (mapping.signalType) {
    case Signal::Digital1D:
      return {isPressed(keyCodes[0]), 0};
    case Signal::Digital2D:
      return direction(keyCodes, isPressed);
    case Signal::Analog1D:
      return {mapping.processInput(readDevices(keyCodes[0]).x), 0};
    case Signal::Analog2D:
      return mapping.processInput(readDevices(keyCodes[0]));
    default:
      return mapping.processInput(pointer());
  }
}

}  // namespace N_game
