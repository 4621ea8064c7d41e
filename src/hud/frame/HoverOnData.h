#pragma once

#include <string>

#include "engine/data/Math.h"

namespace N_game {

// A caption that something asks for.
struct HoverOnData {
  std::string text;
  engine::Vec2 position{0};  // of whoever asks
  bool isForRestingMouse = false;
};

}  // namespace N_game
