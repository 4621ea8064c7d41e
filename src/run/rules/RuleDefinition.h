#pragma once

#include "engine/data/Describe.h"
#include "engine/data/Math.h"
#include "heroes/stats/Stat.h"

namespace engine {
class Template;
}

namespace N_game {

class Ability;
class BuffDefinition;
class LootTableDefinition;
class NodeDefinition;

// What a rule changes about the rooms of one node.
struct NodeDefinitionOverrides {
  static void describe(engine::Describe<NodeDefinitionOverrides>&);

  const NodeDefinition* nodeDefToOverride = nullptr;
  const LootTableDefinition* newLootTableDef = nullptr;
  std::vector<std::string> newBoardSceneIDs;
};

// What a hero may be given in place of its own abilities.
struct RandomaizeHeroAbilityData {
  static void describe(engine::Describe<RandomaizeHeroAbilityData>&);

  bool randomizeHeroAbilitiesPerShot = false;
  std::vector<const Ability*> heroAbilitiesToRandomize;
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
  bool shouldOverrideHeroRestitution = false;
  float heroRestituationOverrideValue = 0;
  bool disableModifyMass = false;
  bool disableWebbedVelocityEffect = false;
  float quickShotThreshold = 0;  // seconds to aim; 0: nobody counts
  const BuffDefinition* quickShotSuccessBuff = nullptr;
  const BuffDefinition* quickShotFailureBuff = nullptr;
  const NodeDefinition* constrainedNodeForRuleToApplyTo = nullptr;  // none: everywhere
  float spikeTrapDamageMultiplier = 1;
  bool noCushion = false;
  bool doubleAllHealing = false;
  int additionalScarabs = 0;
  std::vector<const engine::Template*> potionImpPrefabsToSpawn;
  std::vector<RandomaizeHeroAbilityData> randomizeHeroAbilityDatas;  // by hero
  std::optional<Stat> heroMaxHealthOverride;
  float enemyStartingStatMultiplier = 0;
  float enemyLevelMultiplierOverride = 0;
};

}  // namespace N_game
