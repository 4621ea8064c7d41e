#include "run/definitions/TestDefinition.h"

#include "engine/objects/Template.h"
#include "run/profile/RunParameters.h"

namespace N_game {
namespace {

const engine::Registered<TestDefinition> registered{"TestDefinition"};

}  // namespace

void TestDefinition::describe(engine::Describe<TestDefinition>& type) {
  using Self = TestDefinition;
  type.base<engine::Asset>()
      .field("isDemoMode", &Self::isDemoMode)
      .field("disableDebugCheats", &Self::disableDebugCheats)
      .field("disableCursor", &Self::disableCursor)
      .field("disableMusic", &Self::disableMusic)
      .field("disableFinalShotAnticipationMusic", &Self::disableFinalShotAnticipationMusic)
      .field("disableTutorials", &Self::disableTutorials)
      .field("disableCallouts", &Self::disableCallouts)
      .field("disableUIHeroCallouts", &Self::disableUIHeroCallouts)
      .field("disableHoverText", &Self::disableHoverText)
      .field("disableHealthBars", &Self::disableHealthBars)
      .field("disableResourceBarParticles", &Self::disableResourceBarParticles)
      .field("disableSidePanelShakeOnHit", &Self::disableSidePanelShakeOnHit)
      .field("displayAllEnemyAbilities", &Self::displayAllEnemyAbilities)
      .field("testBigUIMode", &Self::testBigUIMode)
      .field("showFPS", &Self::showFPS)
      .field("enableVersionOverlay", &Self::enableVersionOverlay)
      .field("useEnglishFallbackStringTables", &Self::useEnglishFallbackStringTables)
      .field("enableDataTrackingEvents", &Self::enableDataTrackingEvents)
      .field("enableDataTrackingEventSaves", &Self::enableDataTrackingEventSaves)
      .field("enableScreenshotHelperOnLeftBumper", &Self::enableScreenshotHelperOnLeftBumper)
      .field("useDailyWeeklyCountOverride", &Self::useDailyWeeklyCountOverride)
      .field("useTestSeedForAllRuns", &Self::useTestSeedForAllRuns)
      .field("testUnlockScarab", &Self::testUnlockScarab)
      .field("testUnlockChaosRooms", &Self::testUnlockChaosRooms)
      .field("testUnlockRandomPotions", &Self::testUnlockRandomPotions)
      .field("debugUnlockAllEncoreRanks", &Self::debugUnlockAllEncoreRanks)
      .field("enableWizard", &Self::enableWizard)
      .field("renderTestCurves", &Self::renderTestCurves)
      .field("renderTestCurveCount", &Self::renderTestCurveCount)
      .field("testCurve", &Self::testCurve)
      .field("debugSaveSlot", &Self::debugSaveSlot)
      .field("testDailyWeeklyCount", &Self::testDailyWeeklyCount)
      .field("testSeed", &Self::testSeed)
      .field("testRunParams", &Self::testRunParams);
}

}  // namespace N_game
