#include "app/input/MappedControlSource.h"

#include "app/input/ControlDefinition.h"
#include "app/input/ControlFrame.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/system/Display.h"

namespace N_game {

void MappedControlSource::readLatestFrame(ControlFrame& controlFrame,
                                          const std::vector<bool>& actionSetActionMap,
                                          const ActionKeyCodes& actionMappingCodeMap) {
  beginFrame(controlFrame);
  for (std::size_t i = 0; i < _definition.actionDefinitions.size(); ++i) {
    const std::vector<Mapping>& mappings = _definition.actionDefinitions[i]->deviceMappings;
    for (std::size_t j = 0; j < mappings.size(); ++j) {
      const engine::Vec2 reading =
          actionSetActionMap[i] ? read(mappings[j], actionMappingCodeMap[i][j]) : engine::Vec2(0);
      if (mappings[j].isDigital()) {
        controlFrame.addDigitalReading(static_cast<int>(reading.x), static_cast<int>(reading.y));
      } else {
        controlFrame.addAnalogReading(reading.x, reading.y);
      }
    }
  }
}

engine::Vec2 MappedControlSource::pointer() {
  const engine::Services& services = engine::services();
  return services.input.mousePosition() / engine::Vec2(services.display.pixels());
}

}  // namespace N_game
