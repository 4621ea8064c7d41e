#include "run/rules/RuleDefinition.h"

#include "board/pegs/PegDefinition.h"
#include "engine/objects/Template.h"
#include "heroes/abilities/Ability.h"
#include "heroes/items/LootTableDefinition.h"
#include "run/map/NodeDefinition.h"
#include "run/map/NodeObjectives.h"

namespace N_game {
namespace {

const engine::Registered<RuleDefinition> registered{"RuleDefinition"};

}  // namespace

void NodeDefinitionOverrides::describe(engine::Describe<NodeDefinitionOverrides>& type) {
  using Self = NodeDefinitionOverrides;
  type.required("nodeDefToOverride", &Self::nodeDefToOverride)
      .field("newObjectiveGroupsPerWorld", &Self::newObjectiveGroupsPerWorld)
      .field("newLootTableDef", &Self::newLootTableDef)
      .field("newPotSetDef", &Self::newPotSetDef)
      .field("newBoardSceneIDs", &Self::newBoardSceneIDs);
}

void BossNodeOverrides::describe(engine::Describe<BossNodeOverrides>& type) {
  type.field("worldIndex", &BossNodeOverrides::worldIndex)
      .required("bossNodeOptions", &BossNodeOverrides::bossNodeOptions);
}

void RandomaizeHeroAbilityData::describe(engine::Describe<RandomaizeHeroAbilityData>& type) {
  using Self = RandomaizeHeroAbilityData;
  type.field("randomizeHeroAbilitiesPerShot", &Self::randomizeHeroAbilitiesPerShot)
      .field("heroAbilitiesToRandomize", &Self::heroAbilitiesToRandomize);
}

void RuleDefinition::describe(engine::Describe<RuleDefinition>& type) {
  using Self = RuleDefinition;
  type.base<engine::Asset>()
      .field("constrainedNodeForRuleToApplyTo", &Self::constrainedNodeForRuleToApplyTo)
      .field("heroStartBuffs", &Self::heroStartBuffs)
      .field("shouldAbilitiesCostHealth", &Self::shouldAbilitiesCostHealth)
      .field("doubleAllManaGain", &Self::doubleAllManaGain)
      .field("randomizeHeroAbilityDatas", &Self::randomizeHeroAbilityDatas)
      .field("skillThatMustBeKept", &Self::skillThatMustBeKept)
      .field("shouldOverkillHurtHero", &Self::shouldOverkillHurtHero)
      .field("shouldExcessManaHurtHero", &Self::shouldExcessManaHurtHero)
      .field("heroStartingTriggerBlock", &Self::heroStartingTriggerBlock)
      .field("heroMaxHealthOverride", &Self::heroMaxHealthOverride)
      .field("turnLimitToWin", &Self::turnLimitToWin)
      .field("dieAtZeroHealth", &Self::dieAtZeroHealth)
      .field("monsterPegStartBuffs", &Self::monsterPegStartBuffs)
      .field("monsterStartingTriggerBlock", &Self::monsterStartingTriggerBlock)
      .field("globalPegLevelBonus", &Self::globalPegLevelBonus)
      .field("enemyStartingStatMultiplier", &Self::enemyStartingStatMultiplier)
      .field("enemyLevelMultiplierOverride", &Self::enemyLevelMultiplierOverride)
      .field("enemyFloorsPerLevelOverride", &Self::enemyFloorsPerLevelOverride)
      .field("finalRoomPegLevelBonus", &Self::finalRoomPegLevelBonus)
      .field("hitsToClearDeadPegsOverride", &Self::hitsToClearDeadPegsOverride)
      .field("hitsToClearOverridePegs", &Self::hitsToClearOverridePegs)
      .field("swapManaPotsWithHealthPots", &Self::swapManaPotsWithHealthPots)
      .field("manaPotPegDefToSwapFor", &Self::manaPotPegDefToSwapFor)
      .field("globalObjectivePointsMultiplier", &Self::globalObjectivePointsMultiplier)
      .field("globalHealingPotPointsMultiplier", &Self::globalHealingPotPointsMultiplier)
      .field("globalManaPotPointsMultiplier", &Self::globalManaPotPointsMultiplier)
      .field("randomPotionMinMaxOverride", &Self::randomPotionMinMaxOverride)
      .field("disableRandomPotions", &Self::disableRandomPotions)
      .field("numberOfInfectedEnemiesPerRoom", &Self::numberOfInfectedEnemiesPerRoom)
      .field("shouldAllEnemiesBeInfected", &Self::shouldAllEnemiesBeInfected)
      .field("infectionBuffDefintion", &Self::infectionBuffDefintion)
      .field("pegsThatShouldIgnoreInfection", &Self::pegsThatShouldIgnoreInfection)
      .field("specialRoomMaxSpacingReduction", &Self::specialRoomMaxSpacingReduction)
      .field("chaosRoomMaxSpacingReduction", &Self::chaosRoomMaxSpacingReduction)
      .field("eliteRoomMaxSpacingReduction", &Self::eliteRoomMaxSpacingReduction)
      .field("disableAllTreasureRooms", &Self::disableAllTreasureRooms)
      .field("disableWeaponTreasureRooms", &Self::disableWeaponTreasureRooms)
      .field("disableArmorTreasureRooms", &Self::disableArmorTreasureRooms)
      .field("disableSkillTreasureRooms", &Self::disableSkillTreasureRooms)
      .field("nodeDefDataOverrides", &Self::nodeDefDataOverrides)
      .field("bossNodeOverrides", &Self::bossNodeOverrides)
      .field("scarabAdditionalMultiplier", &Self::scarabAdditionalMultiplier)
      .field("additionalScarabs", &Self::additionalScarabs)
      .field("goldPileValueMultipliers", &Self::goldPileValueMultipliers)
      .field("finalePlatformHasLoot", &Self::finalePlatformHasLoot)
      .field("shouldForceRareGear", &Self::shouldForceRareGear)
      .field("shouldForceLegendaryGear", &Self::shouldForceLegendaryGear)
      .field("gearLevelBoost", &Self::gearLevelBoost)
      .field("grantDoubleTrinkets", &Self::grantDoubleTrinkets)
      .field("dropStreakGoldMultiplier", &Self::dropStreakGoldMultiplier)
      .field("enableTrinketLimit", &Self::enableTrinketLimit)
      .field("runReviewScoreThresholdMultiplier", &Self::runReviewScoreThresholdMultiplier)
      .field("globalBuffStackMultiplier", &Self::globalBuffStackMultiplier)
      .field("buffTypesToApplyStackMultiplierTo", &Self::buffTypesToApplyStackMultiplierTo)
      .field("quickShotThreshold", &Self::quickShotThreshold)
      .field("quickShotSuccessBuff", &Self::quickShotSuccessBuff)
      .field("quickShotFailureBuff", &Self::quickShotFailureBuff)
      .field("buffTypesToMakePermanent", &Self::buffTypesToMakePermanent)
      .field("doubleAllHealing", &Self::doubleAllHealing)
      .field("spikeTrapDamageMultiplier", &Self::spikeTrapDamageMultiplier)
      .field("noCushion", &Self::noCushion)
      .field("shouldOverrideGravity", &Self::shouldOverrideGravity)
      .field("gravityOverrideValue", &Self::gravityOverrideValue)
      .field("shouldUnhideCeiling", &Self::shouldUnhideCeiling)
      .field("shouldOverrideHeroRestitution", &Self::shouldOverrideHeroRestitution)
      .field("heroRestituationOverrideValue", &Self::heroRestituationOverrideValue)
      .field("disableLinearDamping", &Self::disableLinearDamping)
      .field("disableWebbedVelocityEffect", &Self::disableWebbedVelocityEffect)
      .field("disableModifyMass", &Self::disableModifyMass)
      .field("enableSnowballing", &Self::enableSnowballing)
      .field("enableStorms", &Self::enableStorms)
      .field("enableWheelOfWoes", &Self::enableWheelOfWoes)
      .field("potionImpPrefabsToSpawn", &Self::potionImpPrefabsToSpawn)
      .field("bombPegToAdd", &Self::bombPegToAdd)
      .field("shouldEnableBomb", &Self::shouldEnableBomb)
      .field("shouldBombDetonateGold", &Self::shouldBombDetonateGold)
      .field("endlessModeOn", &Self::endlessModeOn);
}

}  // namespace N_game
