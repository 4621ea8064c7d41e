#include "app/input/devices/MappedControlSource.h"

#include "app/input/Control.h"
#include "app/input/ControlDefinition.h"
#include "app/input/ControlFrame.h"
#include "app/input/touch/TouchInputController.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/system/Display.h"

namespace N_game {
namespace {

using engine::Vec2;
using Code = ControlKeys::E_Code;

Code TouchAreaToKeyCode(E_TouchArea touchArea) {
  switch (touchArea) {
    case E_TouchArea::INVALID:
      return Code::INVALID;
    case E_TouchArea::Default:
      return Code::DefaultArea;
    case E_TouchArea::Aim:
      return Code::AimArea;
    case E_TouchArea::Left:
      return Code::LeftAbilityArea;
    case E_TouchArea::Right:
      return Code::RightAbilityArea;
  }
  throw std::out_of_range("touchArea");
}

}  // namespace

void MappedControlSource::readLatestFrame(ControlFrame& controlFrame,
                                          const std::vector<bool>& actionSetActionMap,
                                          const ActionKeyCodes& actionMappingCodeMap) {
  beginFrame(controlFrame);
  for (std::size_t i = 0; i < _definition.actionDefinitions.size(); ++i) {
    bool isOpen = actionSetActionMap[i];
    const std::vector<Mapping>& mappings = _definition.actionDefinitions[i]->deviceMappings;
    for (std::size_t j = 0; j < mappings.size(); ++j) {
      const KeyCodes& keyCodes = actionMappingCodeMap[i][j];
      Vec2 reading(0);
      if (_readsTouch && mappings[j].device == E_Device::Touch) {
        reading = readTouch(mappings[j], keyCodes[0], isOpen);
      } else if (isOpen) {
        reading = read(mappings[j], keyCodes);
      }
      if (mappings[j].isDigital()) {
        controlFrame.addDigitalReading(static_cast<int>(reading.x), static_cast<int>(reading.y));
      } else {
        controlFrame.addAnalogReading(reading.x, reading.y);
      }
    }
  }
}

// A position or a drag opens the action's further mappings when it lies in its area, and closes
// them when it doesn't. AnyArea does so even for an action outside the active set.
Vec2 MappedControlSource::readTouch(const Mapping& mapping, Code area, bool& isOpen) {
  const TouchInputController* controller = TouchInputController::Singleton();
  if (!controller || !Control::singleton() || !Control::singleton()->TouchEnabled()) return {0, 0};
  const TouchInputController::TouchInputFrame& touch = controller->LatestFrame();
  const bool isInArea = isOpen && area == TouchAreaToKeyCode(touch.Id);
  const bool isMeant = mapping.answersTo(touch.TouchEventType);
  if (mapping.signalType == Signal::Digital1D) return {isInArea && isMeant, 0};

  isOpen = isInArea || area == Code::AnyArea;
  if (!isOpen) return {0, 0};
  if (mapping.signalType == Signal::Analog2D) return isMeant ? touch.Movement : Vec2(0);
  return mapping.processInput(touch.Position / Vec2(engine::services().display.pixels()));
}

Vec2 MappedControlSource::pointer() {
  const engine::Services& services = engine::services();
  return services.input.mousePosition() / Vec2(services.display.pixels());
}

}  // namespace N_game
