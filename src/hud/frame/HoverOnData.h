#pragma once

#include <string>

#include "engine/data/Math.h"

namespace N_game {

// A caption that something asks for.
struct HoverOnData {
  std::string text;
  engine::Vec2 position{0};  // of whoever asks
  bool isWaitedFor = false;  // the mouse has come to rest on purpose
  bool isOfSkill = false;    // its button lies below the board
  bool isOfList = false;     // of monsters: beside the mouse, and clear of the list
};

}  // namespace N_game
