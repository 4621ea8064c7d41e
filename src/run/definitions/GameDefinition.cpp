#include "run/definitions/GameDefinition.h"

#include "board/pegs/PegDefinition.h"
#include "engine/objects/Template.h"
#include "heroes/HeroDefinition.h"
#include "heroes/abilities/Ability.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemDefinition.h"
#include "run/challenges/Challenge.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunParameters.h"
#include "run/rules/RuleDefinition.h"

namespace N_game {
namespace {

const engine::Registered<GameDefinition> registered{"GameDefinition"};

}  // namespace

void WoeTrinketCategory::describe(engine::Describe<WoeTrinketCategory>& type) {
  type.required("woeTrinkets", &WoeTrinketCategory::woeTrinkets);
}

void GameDefinition::describe(engine::Describe<GameDefinition>& type) {
  using Self = GameDefinition;
  type.base<engine::Asset>()
      .required("heroDefinitions", &Self::heroDefinitions)
      .field("abilities", &Self::abilities)
      .field("bonusProperties", &Self::bonusProperties)
      .field("itemDefinitions", &Self::itemDefinitions)
      .field("relicDefinitions", &Self::relicDefinitions)
      .field("achievementChallengeDefinitions", &Self::achievementChallengeDefinitions)
      .required("tutorialNodeDef", &Self::tutorialNodeDef)
      .field("newClassTutorialNodeDefs", &Self::newClassTutorialNodeDefs)
      .required("biomeNodeLists", &Self::biomeNodeLists)
      .required("eliteRoomsAll", &Self::eliteRoomsAll)
      .required("eliteRoomsFallback", &Self::eliteRoomsFallback)
      .field("eliteRoomGiftGiver", &Self::eliteRoomGiftGiver)
      .field("introNodeOverrides", &Self::introNodeOverrides)
      .field("introWarriorItemLootOverrides", &Self::introWarriorItemLootOverrides)
      .field("introWarriorAbilityLootOverrides", &Self::introWarriorAbilityLootOverrides)
      .field("introRogueItemLootOverrides", &Self::introRogueItemLootOverrides)
      .field("introRogueAbilityLootOverrides", &Self::introRogueAbilityLootOverrides)
      .field("XPRequiredPerLevel_ListVersion", &Self::XPRequiredPerLevel_ListVersion)
      .field("noHealthCallout", &Self::noHealthCallout)
      .field("noManaCallout", &Self::noManaCallout)
      .field("randomPotionDefinitions", &Self::randomPotionDefinitions)
      .field("randomPotionModelPrefabs", &Self::randomPotionModelPrefabs)
      .field("randomPotionsPerGame", &Self::randomPotionsPerGame)
      .field("monsterDeathFeedbackParticle", &Self::monsterDeathFeedbackParticle)
      .required("monsterPointsPerRoom", &Self::monsterPointsPerRoom)
      .field("monsterPointsPerChaosRoom", &Self::monsterPointsPerChaosRoom)
      .field("healthPointsPerBoard", &Self::healthPointsPerBoard)
      .field("manaPointsPerBoard", &Self::manaPointsPerBoard)
      .field("scarabMultiplier", &Self::scarabMultiplier)
      .field("woeTrinketsByCategory", &Self::woeTrinketsByCategory)
      .field("finalePlatformScoresPerWorld", &Self::finalePlatformScoresPerWorld)
      .field("exitHeal", &Self::exitHeal)
      .field("dropWeightItem", &Self::dropWeightItem)
      .field("dropWeightAbility", &Self::dropWeightAbility)
      .field("dropWeightMultiplier", &Self::dropWeightMultiplier)
      .field("lootGoldValueBase", &Self::lootGoldValueBase)
      .field("lootGoldValuePerLevel", &Self::lootGoldValuePerLevel)
      .field("lootGoldValueMultiplierRare", &Self::lootGoldValueMultiplierRare)
      .field("lootGoldValueMultiplierLegendary", &Self::lootGoldValueMultiplierLegendary)
      .field("runReviewPanelCount", &Self::runReviewPanelCount)
      .field("dialogsToIgnoreProfileCooldown", &Self::dialogsToIgnoreProfileCooldown)
      .field("heroLevelStatMultiplier", &Self::heroLevelStatMultiplier)
      .field("heroSkillStatMultiplier", &Self::heroSkillStatMultiplier)
      .field("enemyLevelUpDepth", &Self::enemyLevelUpDepth)
      .field("enemyLevelStatMultiplier", &Self::enemyLevelStatMultiplier)
      .field("endRoundMonsterEffectPresentationDuration",
             &Self::endRoundMonsterEffectPresentationDuration)
      .field("cheatDeathData", &Self::cheatDeathData)
      .field("uiFritzBuff", &Self::uiFritzBuff)
      .field("uiFritzTag", &Self::uiFritzTag);
}

}  // namespace N_game
