#pragma once

#include "engine/data/Describe.h"

namespace engine {
class Template;
}

namespace N_game {

class RunParameters;

// Switches for tests and shows. The game that ships has all of them off but disableDebugCheats.
class TestDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<TestDefinition>&);

  bool isDemoMode = false;
  bool disableDebugCheats = false;
  bool disableCursor = false;
  bool disableMusic = false;
  bool disableFinalShotAnticipationMusic = false;
  bool disableTutorials = false;
  bool disableCallouts = false;
  bool disableUIHeroCallouts = false;
  bool disableHoverText = false;
  bool disableHealthBars = false;
  bool disableResourceBarParticles = false;
  bool disableSidePanelShakeOnHit = false;
  bool displayAllEnemyAbilities = false;
  bool testBigUIMode = false;  // as on a small screen
  bool showFPS = false;
  bool enableVersionOverlay = false;
  bool useEnglishFallbackStringTables = false;
  bool enableDataTrackingEvents = false;
  bool enableDataTrackingEventSaves = false;
  bool enableScreenshotHelperOnLeftBumper = false;
  bool useDailyWeeklyCountOverride = false;
  bool useTestSeedForAllRuns = false;
  bool testUnlockScarab = false;
  bool testUnlockChaosRooms = false;
  bool testUnlockRandomPotions = false;
  bool debugUnlockAllEncoreRanks = false;
  bool enableWizard = false;      // even where hero select keeps him back
  bool renderTestCurves = false;  // so many copies on every board, to see what they cost
  int renderTestCurveCount = 8;
  const engine::Template* testCurve = nullptr;
  int debugSaveSlot = 0;
  int testDailyWeeklyCount = 0;
  int testSeed = 0;
  const RunParameters* testRunParams = nullptr;
};

}  // namespace N_game
