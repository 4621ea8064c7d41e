#pragma once

#include <vector>

#include "engine/data/Math.h"

namespace N_game {

class PegDefinition;

// A peg that a shot has defeated.
struct PegDefeatInfo {
  bool operator==(const PegDefeatInfo&) const = default;
  // What the hero gets for it. If a scarab was hit before the peg fell, the count multiplies it.
  int gold(int scarabCount) const;

  int pegIndex = 0;
  engine::Vec3 position{0};
  int defeatLootValue = 0;
  const PegDefinition* definition = nullptr;
  bool isScarabEmpowered = false;
  bool isAlreadyRemoved = false;
  int scarabTriggeredCount = 0;  // in its round, until then
};

struct PegTallyPublishedData {
  std::vector<PegDefeatInfo> pegsDefeated;  // in their order
  bool suppressTallyPresentation = false;
};

}  // namespace N_game
