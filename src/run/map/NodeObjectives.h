#pragma once

#include "engine/data/Describe.h"

namespace N_game {

class PegDefinition;

// Pegs and monsters that come onto a board together, bought with the room's points.
struct ObjectiveGroup {
  struct Objective {
    static void describe(engine::Describe<Objective>&);

    const PegDefinition* definition = nullptr;
    int count = 1;
  };
  static void describe(engine::Describe<ObjectiveGroup>&);

  std::vector<Objective> objectives;
  int weight = 1;
  int cost = 0;
  int minDepth = 0;
  int maxInstanceCount = 0;  // below 1: no limit
  bool isGuaranteedFTUEMonster = false;
};

// The groups of one world.
class NodeObjectiveGroupDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<NodeObjectiveGroupDefinition>&);

  std::vector<ObjectiveGroup> objectiveGroups;
};

struct TreasurePotSetData {
  static void describe(engine::Describe<TreasurePotSetData>&);

  int percentChance = 0;
  std::vector<const PegDefinition*> pegDefinitions;
  int cost = 0;
};

// What else stands on a board, and what a piece of it costs.
struct WorldPotSets {
  static void describe(engine::Describe<WorldPotSets>&);

  std::vector<const PegDefinition*> healthDefinitions;
  int healthCost = 0;
  std::vector<const PegDefinition*> manaDefinitions;
  int manaCost = 0;
  std::vector<const PegDefinition*> fillerDefinitions;
  int treasurePointsAvailable = 0;
  std::vector<TreasurePotSetData> treasurePotSets;
};

class NodePotSetDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<NodePotSetDefinition>&);

  std::vector<WorldPotSets> potSetsPerWorld;
};

}  // namespace N_game
