#pragma once

#include "board/events/Trigger.h"
#include "engine/data/Describe.h"
#include "engine/data/Math.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/stats/Stat.h"
#include "run/map/SceneNames.h"

namespace engine {
class Template;
}

namespace N_game {

class Ability;
class LootTableDefinition;
class NodeDefinition;
class NodeObjectiveGroupDefinition;
class NodePotSetDefinition;
class PegDefinition;

// What a rule changes about the rooms of one node.
struct NodeDefinitionOverrides {
  static void describe(engine::Describe<NodeDefinitionOverrides>&);

  const NodeDefinition* nodeDefToOverride = nullptr;
  std::vector<const NodeObjectiveGroupDefinition*> newObjectiveGroupsPerWorld;
  const LootTableDefinition* newLootTableDef = nullptr;
  const NodePotSetDefinition* newPotSetDef = nullptr;
  SceneNames newBoardSceneIDs;
};

// Who may wait at a world's end in place of its own boss.
struct BossNodeOverrides {
  static void describe(engine::Describe<BossNodeOverrides>&);

  int worldIndex = 0;
  std::vector<const NodeDefinition*> bossNodeOptions;
};

// What a hero may be given in place of its own abilities.
struct RandomaizeHeroAbilityData {
  static void describe(engine::Describe<RandomaizeHeroAbilityData>&);

  bool randomizeHeroAbilitiesPerShot = false;
  std::vector<const Ability*> heroAbilitiesToRandomize;
};

// Changes how a run plays while it is active. Each field is a switch of its own that does nothing
// until it is set; RuleMan makes one value of those of all active rules. What is marked "here"
// counts only in the rooms of the rule's node: ask for it with RuleMan::Here.
class RuleDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<RuleDefinition>&);

  template <class T>
  using List = std::vector<const T*>;
  using Buffs = std::vector<BuffDefinition::E_Type>;

  const NodeDefinition* constrainedNodeForRuleToApplyTo = nullptr;  // none: everywhere

  // The hero
  List<BuffDefinition> heroStartBuffs;
  bool shouldAbilitiesCostHealth = false;
  bool doubleAllManaGain = false;
  std::vector<RandomaizeHeroAbilityData> randomizeHeroAbilityDatas;  // by hero
  const Ability* skillThatMustBeKept = nullptr;
  bool shouldOverkillHurtHero = false;
  bool shouldExcessManaHurtHero = false;
  TriggerBlock heroStartingTriggerBlock;
  std::optional<Stat> heroMaxHealthOverride;
  int turnLimitToWin = 0;  // rounds; 0: none
  bool dieAtZeroHealth = false;

  // Pegs and monsters
  List<BuffDefinition> monsterPegStartBuffs;  // here
  TriggerBlock monsterStartingTriggerBlock;   // here
  int globalPegLevelBonus = 0;
  float enemyStartingStatMultiplier = -1;   // above 0: that much more
  float enemyLevelMultiplierOverride = -1;  // growth with a level
  float enemyFloorsPerLevelOverride = -1;
  int finalRoomPegLevelBonus = 0;
  int hitsToClearDeadPegsOverride = -1;         // 0 or more: at most so many
  List<PegDefinition> hitsToClearOverridePegs;  // none: all

  // What stands on a board
  bool swapManaPotsWithHealthPots = false;
  List<PegDefinition> manaPotPegDefToSwapFor;
  float globalObjectivePointsMultiplier = 1;   // here
  float globalHealingPotPointsMultiplier = 1;  // here
  float globalManaPotPointsMultiplier = 1;     // here
  engine::Vec2 randomPotionMinMaxOverride{0};  // here
  bool disableRandomPotions = false;           // here
  int numberOfInfectedEnemiesPerRoom = 0;      // where not all of them are
  bool shouldAllEnemiesBeInfected = false;     // here
  const BuffDefinition* infectionBuffDefintion = nullptr;
  List<PegDefinition> pegsThatShouldIgnoreInfection;

  // The map
  int specialRoomMaxSpacingReduction = 0;
  int chaosRoomMaxSpacingReduction = 0;
  int eliteRoomMaxSpacingReduction = 0;
  bool disableAllTreasureRooms = false;
  bool disableWeaponTreasureRooms = false;
  bool disableArmorTreasureRooms = false;
  bool disableSkillTreasureRooms = false;
  std::vector<NodeDefinitionOverrides> nodeDefDataOverrides;
  std::vector<BossNodeOverrides> bossNodeOverrides;

  // Gold and loot
  int scarabAdditionalMultiplier = 0;
  int additionalScarabs = 0;
  std::vector<float> goldPileValueMultipliers;  // one for each of the six platforms, or none
  std::vector<bool> finalePlatformHasLoot;      // likewise
  bool shouldForceRareGear = false;
  bool shouldForceLegendaryGear = false;
  int gearLevelBoost = 0;
  bool grantDoubleTrinkets = false;
  float dropStreakGoldMultiplier = 0;
  bool enableTrinketLimit = false;
  float runReviewScoreThresholdMultiplier = 0;  // 0: as it is

  // Buffs
  float globalBuffStackMultiplier = 1;
  Buffs buffTypesToApplyStackMultiplierTo;  // none: all
  float quickShotThreshold = 0;             // seconds to aim; 0: nobody counts
  const BuffDefinition* quickShotSuccessBuff = nullptr;
  const BuffDefinition* quickShotFailureBuff = nullptr;
  Buffs buffTypesToMakePermanent;
  bool doubleAllHealing = false;

  // The floor and the flight
  float spikeTrapDamageMultiplier = 1;  // here
  bool noCushion = false;               // here
  bool shouldOverrideGravity = false;
  engine::Vec3 gravityOverrideValue{0};
  bool shouldUnhideCeiling = false;
  bool shouldOverrideHeroRestitution = false;
  float heroRestituationOverrideValue = 0;
  bool disableLinearDamping = false;
  bool disableWebbedVelocityEffect = false;
  bool disableModifyMass = false;
  bool enableSnowballing = false;  // here
  bool enableStorms = false;       // here

  // Other ways to play
  bool enableWheelOfWoes = false;
  List<engine::Template> potionImpPrefabsToSpawn;
  const PegDefinition* bombPegToAdd = nullptr;
  bool shouldEnableBomb = false;
  bool shouldBombDetonateGold = false;
  bool endlessModeOn = false;
};

}  // namespace N_game
