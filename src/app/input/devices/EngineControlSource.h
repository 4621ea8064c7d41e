#pragma once

#include "app/input/devices/MappedControlSource.h"

namespace N_game {

// Reads every key, button and stick as the engine tells it, whatever device a mapping names.
class EngineControlSource final : public MappedControlSource {
 public:
  explicit EngineControlSource(const ControlDefinition& definition)
      : MappedControlSource(definition) {}

 protected:
  engine::Vec2 read(const Mapping& mapping, const KeyCodes& keyCodes) override;
};

}  // namespace N_game
