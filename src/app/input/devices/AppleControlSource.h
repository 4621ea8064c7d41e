#pragma once

#include <string>

#include "app/input/devices/MappedControlSource.h"

namespace N_game {

// Reads controllers and touch, and no keyboard.
class AppleControlSource final : public MappedControlSource {
 public:
  explicit AppleControlSource(const ControlDefinition& definition);

  const std::string& controllerType() const { return _controllerType; }  // "DS4", "XBOX" or none

 protected:
  engine::Vec2 read(const Mapping& mapping, const KeyCodes& keyCodes) override;

 private:
  std::string _controllerType;
};

}  // namespace N_game
