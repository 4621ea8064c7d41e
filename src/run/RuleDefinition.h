#pragma once

#include "engine/data/Describe.h"
#include "engine/data/Math.h"

namespace N_game {

class LootTableDefinition;
class NodeDefinition;

// What a rule changes about the rooms of one node.
struct NodeDefinitionOverrides {
  static void describe(engine::Describe<NodeDefinitionOverrides>&);

  const NodeDefinition* nodeDefToOverride = nullptr;
  const LootTableDefinition* newLootTableDef = nullptr;
  std::vector<std::string> newBoardSceneIDs;
};

// Changes how a run plays while it is active.
class RuleDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<RuleDefinition>&);

  bool enableWheelOfWoes = false;
  bool dieAtZeroHealth = false;
  bool endlessModeOn = false;
  int turnLimitToWin = 0;  // rounds; 0: none
  std::vector<NodeDefinitionOverrides> nodeDefDataOverrides;
  bool shouldOverrideGravity = false;
  engine::Vec3 gravityOverrideValue{0};
};

}  // namespace N_game
