#include "run/rules/RuleDefinition.h"

#include "engine/objects/Template.h"
#include "heroes/abilities/Ability.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/items/LootTableDefinition.h"
#include "run/map/NodeDefinition.h"

namespace N_game {
namespace {

const engine::Registered<RuleDefinition> registered{"RuleDefinition"};

}  // namespace

void NodeDefinitionOverrides::describe(engine::Describe<NodeDefinitionOverrides>& type) {
  using Self = NodeDefinitionOverrides;
  type.required("nodeDefToOverride", &Self::nodeDefToOverride)
      .field("newLootTableDef", &Self::newLootTableDef)
      .field("newBoardSceneIDs", &Self::newBoardSceneIDs);
}

void RandomaizeHeroAbilityData::describe(engine::Describe<RandomaizeHeroAbilityData>& type) {
  using Self = RandomaizeHeroAbilityData;
  type.field("randomizeHeroAbilitiesPerShot", &Self::randomizeHeroAbilitiesPerShot)
      .field("heroAbilitiesToRandomize", &Self::heroAbilitiesToRandomize);
}

void RuleDefinition::describe(engine::Describe<RuleDefinition>& type) {
  using Self = RuleDefinition;
  type.base<engine::Asset>()
      .field("enableWheelOfWoes", &Self::enableWheelOfWoes)
      .field("dieAtZeroHealth", &Self::dieAtZeroHealth)
      .field("endlessModeOn", &Self::endlessModeOn)
      .field("turnLimitToWin", &Self::turnLimitToWin)
      .field("nodeDefDataOverrides", &Self::nodeDefDataOverrides)
      .field("shouldOverrideGravity", &Self::shouldOverrideGravity)
      .field("gravityOverrideValue", &Self::gravityOverrideValue)
      .field("shouldOverrideHeroRestitution", &Self::shouldOverrideHeroRestitution)
      .field("heroRestituationOverrideValue", &Self::heroRestituationOverrideValue)
      .field("disableModifyMass", &Self::disableModifyMass)
      .field("disableWebbedVelocityEffect", &Self::disableWebbedVelocityEffect)
      .field("quickShotThreshold", &Self::quickShotThreshold)
      .field("quickShotSuccessBuff", &Self::quickShotSuccessBuff)
      .field("quickShotFailureBuff", &Self::quickShotFailureBuff)
      .field("constrainedNodeForRuleToApplyTo", &Self::constrainedNodeForRuleToApplyTo)
      .field("spikeTrapDamageMultiplier", &Self::spikeTrapDamageMultiplier)
      .field("noCushion", &Self::noCushion)
      .field("doubleAllHealing", &Self::doubleAllHealing)
      .field("additionalScarabs", &Self::additionalScarabs)
      .field("potionImpPrefabsToSpawn", &Self::potionImpPrefabsToSpawn)
      .field("randomizeHeroAbilityDatas", &Self::randomizeHeroAbilityDatas)
      .field("heroMaxHealthOverride", &Self::heroMaxHealthOverride)
      .field("enemyStartingStatMultiplier", &Self::enemyStartingStatMultiplier)
      .field("enemyLevelMultiplierOverride", &Self::enemyLevelMultiplierOverride);
}

}  // namespace N_game
