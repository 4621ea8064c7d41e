#include "app/input/devices/AppleControlSource.h"

#include "app/input/devices/RawInput.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"

namespace N_game {
namespace {

using engine::Vec2;
using Code = ControlKeys::E_Code;

Vec2 readController(Code code) {
  // These controllers have one options button. It goes by the name of the second.
  if (code == Code::OptionButton0) code = Code::OptionButton1;
  const engine::InputSource::Pad* pad = findPad(engine::services().input, code);
  return pad ? readPad(*pad, code) : Vec2(0);
}

bool isHeldOnController(Code code) { return readController(code).x != 0; }

}  // namespace

AppleControlSource::AppleControlSource(const ControlDefinition& definition)
    : MappedControlSource(definition, true) {
  for (const engine::InputSource::Pad& pad : engine::services().input.pads()) {
    std::string suffix;
    ControlKeys::AppleDefaults.assignIfRelevant(suffix, pad.name);
    _controllerType = suffix == "_ps4" ? "DS4" : "XBOX";
    if (suffix == "_ps4") break;
  }
  engine::log().info(_controllerType);
}

Vec2 AppleControlSource::read(const Mapping& mapping, const KeyCodes& keyCodes) {
  if (mapping.device == E_Device::KeyboardMouse) return {0, 0};
  switch (mapping.signalType) {
    case Signal::Digital1D:
      return {isHeldOnController(keyCodes[0]), 0};
    case Signal::Digital2D:
      return direction(keyCodes, isHeldOnController);
    case Signal::Analog1D:
      return {readController(keyCodes[0]).x > 0.5f, 0};  // triggers are buttons here
    case Signal::Analog2D: {
      const Vec2 value = readController(keyCodes[0]);
      return mapping.shouldNormalizeData && value != Vec2(0) ? glm::normalize(value) : value;
    }
    default:
      return mapping.processInput(pointer());
  }
}

}  // namespace N_game
