#include "run/GameDefinition.h"

#include "engine/objects/Template.h"
#include "heroes/Ability.h"
#include "heroes/BonusProperty.h"
#include "heroes/BuffDefinition.h"
#include "heroes/HeroDefinition.h"
#include "heroes/ItemDefinition.h"
#include "run/ChallengeDefinition.h"
#include "run/NodeDefinition.h"
#include "run/RelicDefinition.h"
#include "run/RuleDefinition.h"
#include "run/RunParameters.h"

namespace N_game {
namespace {

const engine::Registered<GameDefinition> registered{"GameDefinition"};

}  // namespace

void GameDefinition::describe(engine::Describe<GameDefinition>& type) {
  using Self = GameDefinition;
  type.base<engine::Asset>()
      .required("heroDefinitions", &Self::heroDefinitions)
      .field("abilities", &Self::abilities)
      .field("bonusProperties", &Self::bonusProperties)
      .field("itemDefinitions", &Self::itemDefinitions)
      .field("buffDefinitions", &Self::buffDefinitions)
      .field("relicDefinitions", &Self::relicDefinitions)
      .field("gameChallengeDefinitions", &Self::gameChallengeDefinitions)
      .field("achievementChallengeDefinitions", &Self::achievementChallengeDefinitions)
      .field("ruleDefinitions", &Self::ruleDefinitions)
      .required("runParameters", &Self::runParameters)
      .required("tutorialNodeDef", &Self::tutorialNodeDef)
      .field("newClassTutorialNodeDefs", &Self::newClassTutorialNodeDefs)
      .required("biomeNodeLists", &Self::biomeNodeLists)
      .required("eliteRoomsAll", &Self::eliteRoomsAll)
      .required("eliteRoomsFallback", &Self::eliteRoomsFallback)
      .field("eliteRoomGiftGiver", &Self::eliteRoomGiftGiver)
      .field("bossAndSpecialRooms", &Self::bossAndSpecialRooms)
      .field("introNodeOverrides", &Self::introNodeOverrides)
      .field("monsterPointsPerRoom", &Self::monsterPointsPerRoom)
      .field("monsterPointsPerChaosRoom", &Self::monsterPointsPerChaosRoom)
      .field("healthPointsPerBoard", &Self::healthPointsPerBoard)
      .field("manaPointsPerBoard", &Self::manaPointsPerBoard)
      .field("exitHeal", &Self::exitHeal)
      .field("dropWeightItem", &Self::dropWeightItem)
      .field("dropWeightAbility", &Self::dropWeightAbility)
      .field("runReviewPanelCount", &Self::runReviewPanelCount)
      .field("heroLevelStatMultiplier", &Self::heroLevelStatMultiplier)
      .field("heroSkillStatMultiplier", &Self::heroSkillStatMultiplier)
      .field("enemyLevelStatMultiplier", &Self::enemyLevelStatMultiplier)
      .field("endRoundMonsterEffectPresentationDuration",
             &Self::endRoundMonsterEffectPresentationDuration)
      .field("cheatDeathData", &Self::cheatDeathData);
}

}  // namespace N_game
