#include "run/definitions/GameDefinition.h"

#include "board/pegs/PegDefinition.h"
#include "engine/objects/Template.h"
#include "heroes/HeroDefinition.h"
#include "heroes/abilities/Ability.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemDefinition.h"
#include "run/challenges/Challenge.h"
#include "run/map/MapGenerationParameters.h"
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
      .field("uiFritzTag", &Self::uiFritzTag)
      .field("buffsForHero", &Self::buffsForHero)
      .check<&Self::check>();
}

// What every run counts on. Without it one would stop, or break off, long after its start.
void GameDefinition::check(const engine::Value& where) const {
  const auto want = [&](bool isSound, const std::string& mistake) {
    if (!isSound) where.fail(mistake);
  };
  const auto isFull = [](const auto& list, int count) {
    return std::ssize(list) == count && !std::ranges::count(list, nullptr);
  };
  want(isFull(heroDefinitions, static_cast<int>(E_Hero::EH_COUNT)), "there are four heroes");
  for (const HeroDefinition* hero : heroDefinitions) {
    const bool hasThings = hero->items.size() >= 2 && hero->items[0] && hero->items[1];
    want(hasThings, "\"" + hero->name() + "\" needs an armor and a weapon to begin with");
    want(!hero->ability1Options.empty() && !hero->ability2Options.empty(),
         "\"" + hero->name() + "\" needs two skills to begin with");
  }
  want(!XPRequiredPerLevel_ListVersion.empty() &&
           std::ranges::min(XPRequiredPerLevel_ListVersion) > 0,
       "every level needs some \"XPRequiredPerLevel_ListVersion\"");
  want(isFull(relicDefinitions, static_cast<int>(E_Relic::COUNT)),
       "there are 24 relics, one for each E_Relic");
  want(!monsterPointsPerRoom.empty() && std::ranges::min(monsterPointsPerRoom) > 0,
       "every room needs \"monsterPointsPerRoom\"");
  want(monsterPointsPerChaosRoom > 0, "\"monsterPointsPerChaosRoom\" must be above 0");
  constexpr int mostPoints = 1000;  // of the monsters in a room
  want(std::max(std::ranges::max(monsterPointsPerRoom), monsterPointsPerChaosRoom) <= mostPoints,
       "no board has room for more than " + std::to_string(mostPoints) + " monster points");
  want(!eliteRoomsFallback.empty(), "\"eliteRoomsFallback\" needs a room");
  constexpr int worldCount = MapGenerationParameters::C_NUM_WORLDS;
  want(std::ranges::all_of(biomeNodeLists,
                           [&](const auto& worlds) { return isFull(worlds, worldCount); }),
       "every land needs its room for each world");

  constexpr int potionsOfARun = 4;
  const auto potionsOfGrade = [&](PegDefinition::E_RandomPotionGrade grade) {
    return std::ranges::count(randomPotionDefinitions, grade, &PegDefinition::randomPotionGrade);
  };
  using Grade = PegDefinition::E_RandomPotionGrade;
  want(potionsOfGrade(Grade::Good) >= 2 && potionsOfGrade(Grade::Bad) >= 2,
       "a run draws two good and two bad of \"randomPotionDefinitions\"");
  want(randomPotionsPerGame == potionsOfARun &&
           std::ssize(randomPotionModelPrefabs) >= potionsOfARun,
       "a run has four potions, in bottles of their own");

  constexpr int kindsOfWoes = 4;
  const auto isEmpty = [](const WoeTrinketCategory& kind) { return kind.woeTrinkets.empty(); };
  want(std::ssize(woeTrinketsByCategory) == kindsOfWoes &&
           std::ranges::none_of(woeTrinketsByCategory, isEmpty),
       "there are four kinds of woes, and trinkets of each");
}

}  // namespace N_game
