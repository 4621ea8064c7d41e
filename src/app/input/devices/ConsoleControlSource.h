#pragma once

#include "app/input/devices/MappedControlSource.h"

namespace N_game {

// The source of consoles, whose devices this build does not know: every action rests.
class ConsoleControlSource final : public MappedControlSource {
 public:
  explicit ConsoleControlSource(const ControlDefinition& definition)
      : MappedControlSource(definition) {}

 protected:
  engine::Vec2 read(const Mapping&, const KeyCodes&) override { return {0, 0}; }
};

}  // namespace N_game
