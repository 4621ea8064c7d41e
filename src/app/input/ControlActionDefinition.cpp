#include "app/input/ControlActionDefinition.h"

#include "app/input/Control.h"

namespace N_game {
namespace {

using Code = ControlKeys::E_Code;
using Mapping = ControlActionDefinition::DeviceMapping;
using Signal = Mapping::E_SignalType;

// The kind of signal that a key, button or stick gives. Touch areas give several.
bool gives(Code code, Signal signal) {
  switch (code) {
    case Code::MousePosition:
      return signal == Signal::ScreenRelativeOffset;
    case Code::MouseWheel:
    case Code::LeftTrigger:
    case Code::RightTrigger:
      return signal == Signal::Analog1D;
    case Code::Thumbstick0:
    case Code::Thumbstick1:
    case Code::Dpad:
      return signal == Signal::Analog2D;
    default:
      if (ControlKeys::deviceOf(code) == E_Device::Touch) {
        return signal != Signal::Digital2D && signal != Signal::Analog1D;
      }
      return signal == Signal::Digital1D || signal == Signal::Digital2D;
  }
}

}  // namespace

void Mapping::describe(engine::Describe<DeviceMapping>& type) {
  type.required("device", &DeviceMapping::device)
      .required("defaultKeyCode", &DeviceMapping::defaultKeyCode)
      .field("additionalKeyCodes", &DeviceMapping::additionalKeyCodes)
      .field("touchEvents", &DeviceMapping::touchEvents)
      .required("signalType", &DeviceMapping::signalType)
      .field("deadZone", &DeviceMapping::deadZone)
      .field("deadZoneOverrideId", &DeviceMapping::deadZoneOverrideId)
      .field("shouldNormalizeData", &DeviceMapping::shouldNormalizeData);
}

bool Mapping::answersTo(E_TouchEventType event) const {
  return std::any_of(touchEvents.begin(), touchEvents.end(), [&](E_TouchEventType own) {
    return own == event || own == E_TouchEventType::Any;
  });
}

float Mapping::getDeadzone() const {
  if (deadZoneOverrideId.empty()) return deadZone;
  const float chosen = Control::getDeadzoneOverride(deadZoneOverrideId);
  return chosen == -1 ? deadZone : chosen;
}

float Mapping::processInput(float value) const {
  return signalType == E_SignalType::Analog1D && std::abs(value) < getDeadzone() ? 0 : value;
}

engine::Vec2 Mapping::processInput(engine::Vec2 value) const {
  if (signalType == E_SignalType::Analog2D && glm::length(value) < getDeadzone()) return {0, 0};
  return shouldNormalizeData ? engine::directionOf(value) : value;
}

std::string Mapping::findMistake() const {
  if (device == E_Device::INVALID || device == E_Device::COUNT) return "names no device";
  if (signalType == E_SignalType::INVALID) return "has no signal type";
  std::vector<Code> codes{defaultKeyCode};
  codes.insert(codes.end(), additionalKeyCodes.begin(), additionalKeyCodes.end());
  for (const Code code : codes) {
    const std::string name = engine::enumName(code);
    if (ControlKeys::deviceOf(code) != device) {
      return name + " does not belong to " + engine::enumName(device);
    }
    const bool isRead = code == defaultKeyCode || signalType == E_SignalType::Digital2D;
    if (!isRead || gives(code, signalType)) continue;
    return name + " gives no " + engine::enumName(signalType);
  }
  if (signalType == E_SignalType::Digital2D && codes.size() < 4) {
    return "needs four keys: up, right, down and left";
  }
  return {};
}

void ControlActionDefinition::describe(engine::Describe<ControlActionDefinition>& type) {
  type.base<Asset>()
      .field("deviceMappings", &ControlActionDefinition::deviceMappings)
      .check<&ControlActionDefinition::check>();
}
static const engine::Registered<ControlActionDefinition> registered{"ControlActionDefinition"};

void ControlActionDefinition::check(const engine::Value& where) const {
  const std::string action = "the action \"" + name() + "\" ";
  if (deviceMappings.size() > C_MAX_MAPPINGS) {
    where.fail(action + "has more than " + std::to_string(C_MAX_MAPPINGS) + " mappings");
  }
  for (std::size_t i = 0; i < deviceMappings.size(); ++i) {
    const std::string mistake = deviceMappings[i].findMistake();
    if (mistake.empty()) continue;
    const engine::Value mappings = where.find("deviceMappings");
    (mappings ? mappings.at(i) : where).fail(action + "is badly mapped: " + mistake);
  }
}

}  // namespace N_game
