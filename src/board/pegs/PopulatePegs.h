#pragma once

#include <memory>
#include <vector>

#include "app/Names.h"

namespace N_saveData {
struct BoardSaveData;
}
namespace N_application {
class StatefulRandom;
}

namespace N_game {

class NodeDefinition;
class PegDefinition;

// The points that a board may spend on what it is filled with.
struct SpawnAllotment {
  int objectivePoints = 0;
  int healthPoints = 0;
  int manaPoints = 0;
};

struct PopulatePegsRequestedData {
  const N_saveData::BoardSaveData* boardSaveData = nullptr;  // none for a fresh board
  const NodeDefinition* nodeDefinition = nullptr;
  SpawnAllotment spawnAllotment;
  std::shared_ptr<N_application::StatefulRandom> statefulRandom;
  int depth = 0;
  int world = 0;            // within the cycle of worlds
  int worldEndlessRaw = 0;  // counted on over all cycles
  bool isTreasureRoom = false;
  bool shouldForceFTUEMonsterSpawn = false;
  bool isSimulation = false;
  bool simShouldIncludeRandomPotions = false;
  std::vector<const PegDefinition*> simRandomPotionDefinitions;
};

struct PopulatePegsCompletedData {
  bool wasPopulatedFromSaveData = false;
};

}  // namespace N_game
