#pragma once

#include <string>

#include "board/pegs/PegReplacePassThroughData.h"
#include "engine/data/Math.h"
#include "engine/objects/Life.h"

namespace N_game {

class BoardActor;
class PegDefinition;
class PegState;

struct PegCreatedData {
  engine::Ref<PegState> pegState;
  int pegIndex = 0;
  bool isDefeatRequiredToExit = false;
  float radius = 0;
};

struct PegInitializedData {
  engine::Ref<BoardActor> actor;
};

struct PegDefeatedData {
  int pegIndex = 0;
  engine::Vec3 position{0};
  std::string definitionId;
  int defeatLootValue = 0;
  bool wasMonster = false;
  bool wasDefeatRequiredToExit = false;
  bool ignorePegTallyTracking = false;
};

// A kind of monster has grown stronger or weaker.
struct UpdateEnemyUIAttackDisplayData {
  int newValue = 0;
  const PegDefinition* pegDefinition = nullptr;
};

struct PegScoredData {
  int pegIndex = 0;
  const PegDefinition* definition = nullptr;
  int value = 0;
  bool scarabPowered = false;
};

struct PegRemovedData {
  int pegIndex = 0;
  engine::Vec3 position{0};
  const PegDefinition* replacementPegOnRemovalOverride = nullptr;
  PegReplacePassThroughData replacePassThroughData;
};

struct ScarabTriggeredData {
  engine::Ref<BoardActor> perchActor;
};

}  // namespace N_game
