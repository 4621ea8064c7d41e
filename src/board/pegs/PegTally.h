#pragma once

#include <vector>

#include "engine/data/Math.h"

namespace N_game {

class PegDefinition;

// A peg that a shot has defeated.
struct PegDefeatInfo {
  int pegIndex = 0;
  engine::Vec3 position{0};
  int defeatLootValue = 0;
  const PegDefinition* definition = nullptr;
  bool isScarabEmpowered = false;
  bool isAlreadyRemoved = false;
  int scarabTriggeredCount = 0;
};

struct PegTallyPublishedData {
  std::vector<PegDefeatInfo> pegs;
};

}  // namespace N_game
