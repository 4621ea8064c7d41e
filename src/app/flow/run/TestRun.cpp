#include "app/flow/run/TestRun.h"

#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/board/RoomChoice.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegProvisioner.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/ItemInstance.h"
#include "run/challenges/ChallengeMan.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "run/profile/RunParameters.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

GameSetupInfo chooseBoard(const TestInfo& test, Profile& profile) {
  const NodeDefinition& node = *test.node;
  const std::vector<std::string>& backgrounds =
      node.backgroundsOf(profile.currentWorldIndexModEndless());
  profile.setLastNodeId(node.name());
  profile.setLastBoardIndex(
      profile.getRoomDerivedRandom()->Range(0, static_cast<int>(node.boardSceneIds.size())));
  profile.setLastBackgroundIndex(
      engine::services().random.range(0, static_cast<int>(backgrounds.size())));

  profile.setLastBoardID(test.boardSceneId.empty() ? node.boardSceneIds.at(profile.lastBoardIndex())
                                                   : test.boardSceneId);

  GameSetupInfo info;
  info.requiredSceneIds = {backgrounds.at(profile.lastBackgroundIndex()), profile.lastBoardID()};
  info.spawnAllotment =
      PegProvisioner::getSpawnAllotment(test.roomIndex, E_RunType::Normal, test.treatAsChaos);
  info.nodeDefinition = &node;
  info.dialogOverride = test.dialogId;
  if (node.roomRules) RuleMan::singleton()->addActiveRule(node.roomRules);
  return info;
}

}  // namespace

void wearRelics(const TestInfo& test) {
  for (const auto& worn : test.activeRelics) {
    Profile::singleton()->setRelicActive(worn.relic, true);
  }
}

void equipHero(const TestInfo& test) {
  HeroState& hero = *ObjectMan::getHeroState();
  for (int slot = 0; slot < 2 && slot < static_cast<int>(test.startingAbilities.size()); ++slot) {
    const auto& ability = test.startingAbilities[slot];
    hero.setAbility(slot, std::make_shared<HeroAbilityInstance>(
                              ability.ability, ability.bonusProperties, ability.level, slot));
  }
  for (std::size_t i = 0; i < 2 && i < test.startingItems.size(); ++i) {
    const auto& item = test.startingItems[i];
    hero.setItem(std::make_shared<ItemInstance>(item.definition, item.bonusProperties, item.level),
                 false, -1);
  }
  for (const ItemDefinition* trinket : test.startingTrinkets) {
    hero.setItem(std::make_shared<ItemInstance>(trinket, std::vector<const BonusProperty*>{}, 0),
                 false, -1);
  }
  if (HeroModel* model = ObjectMan::getHeroModel()) hero.initializeHeroModel(*model);
}

GameSetupInfo startTestRun() {
  Profile& profile = *Profile::singleton();
  const TestInfo& test = *profile.testInfo();
  profile.initialize(profile.getProfileSlot());
  profile.registerEventListeners();
  if (test.node) profile.setTestDepth(test.depth);
  wearRelics(test);

  ApplicationStateMachine& application = *ApplicationStateMachine::singleton();
  const RunParameters* parameters =
      test.runParamsOverride ? test.runParamsOverride : application.normalRunParameters();
  profile.startNewRun(RunDetails::createTestRunDetails(
      test.heroType, parameters, parameters->isPuzzle() ? E_RunType::DailyPuzzle : test.runType));
  profile.generateNewActMap();
  application.initializeSeasonalEventTags();
  if (test.hasSeasonalRules) profile.addSeasonalRules();

  ChallengeMan& challenges = *ChallengeMan::singleton();
  for (const Challenge* challenge : test.challenges) challenges.trackChallenge(challenge);
  challenges.trackAllAchievementChallenges();
  for (const DialogFilter& filter : test.runDialogFilters) profile.setRunDialogFilter(filter);
  equipHero(test);
  profile.setFirstRunTutorialComplete();
  return test.node ? chooseBoard(test, profile) : chooseRoom(false);
}

}  // namespace N_game
