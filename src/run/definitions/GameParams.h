#pragma once

#include <string_view>

#include "heroes/E_Hero.h"
#include "run/definitions/GameDefinition.h"
#include "run/definitions/TestDefinition.h"
#include "run/profile/E_Relic.h"
#include "run/profile/E_RunType.h"

namespace N_game {

// Gives everyone the game's definition and its test switches. Look-ups by name ask all content; a
// name that is gone finds nothing and is logged.
class GameParams {
 public:
  static void init(const GameDefinition* gameDefinition, const TestDefinition* testDefinition);
  // A developer's choice. It is used instead of the definition that `init` gets.
  static void useTestDefinition(const TestDefinition& chosen) { _chosenTestDefinition = &chosen; }

  // Test switches; all off before the definition is there
  static bool isDemoMode() { return test().isDemoMode; }
  static bool disableTutorials() { return test().disableTutorials; }
  static bool disableDebugCheats() { return test().disableDebugCheats; }
  static bool disableCursor() { return test().disableCursor; }
  static bool disableMusic() { return test().disableMusic; }
  static bool disableFinalShotAnticipationMusic() {
    return test().disableFinalShotAnticipationMusic;
  }
  static bool disableHoverText() { return test().disableHoverText; }
  static bool disableResourceBarParticles() { return test().disableResourceBarParticles; }
  static bool displayAllEnemyAbilities() { return test().displayAllEnemyAbilities; }
  static bool showFPS() { return test().showFPS; }
  static bool enableVersionOverlay() { return test().enableVersionOverlay; }
  static bool useEnglishFallbackStringTables() { return test().useEnglishFallbackStringTables; }
  static bool enableDataTrackingEvents() { return test().enableDataTrackingEvents; }
  static bool enableDataTrackingEventSaves() { return test().enableDataTrackingEventSaves; }
  static bool enableScreenshotHelper() { return test().enableScreenshotHelperOnLeftBumper; }
  static bool useDailyWeeklyCountOverride() { return test().useDailyWeeklyCountOverride; }
  static bool useTestSeedForAllRuns() { return test().useTestSeedForAllRuns; }
  static bool testUnlockScarab() { return test().testUnlockScarab; }
  static bool testUnlockChaosRooms() { return test().testUnlockChaosRooms; }
  static bool testUnlockRandomPotions() { return test().testUnlockRandomPotions; }
  static bool debugUnlockAllEncoreRanks() {
    return test().debugUnlockAllEncoreRanks && !disableDebugCheats();
  }
  static bool enableWizard() { return test().enableWizard; }
  static bool renderTestCurves() { return test().renderTestCurves && test().testCurve; }
  static int renderTestCurveCount() { return test().renderTestCurveCount; }
  static const engine::Template* testCurve() { return test().testCurve; }
  static int debugSaveSlot() { return test().debugSaveSlot; }
  static int testDailyWeeklyCount() { return test().testDailyWeeklyCount; }
  static std::uint64_t testSeed() { return static_cast<std::uint64_t>(test().testSeed); }
  static const RunParameters* testRunParams() { return test().testRunParams; }

  // Those that developers may also switch in the middle of play
  static bool disableCallouts() { return isOn(&TestDefinition::disableCallouts); }
  static bool disableUIHeroCallouts() { return isOn(&TestDefinition::disableUIHeroCallouts); }
  static bool disableHealthBars() { return isOn(&TestDefinition::disableHealthBars); }
  static bool disableSidePanelShakeOnHit() {
    return isOn(&TestDefinition::disableSidePanelShakeOnHit);
  }
  static bool testBigUIMode() { return isOn(&TestDefinition::testBigUIMode); }
  static void DEBUG_toggleCallouts() { toggle(&TestDefinition::disableCallouts); }
  static void DEBUG_toggleHealthbars() { toggle(&TestDefinition::disableHealthBars); }
  static void DEBUG_toggleSidePanelShakeOnHit() {
    toggle(&TestDefinition::disableSidePanelShakeOnHit);
  }
  static void DEBUG_toggleTestBigUIMode() { toggle(&TestDefinition::testBigUIMode); }
  static void DEBUG_toggleUIHeroCallouts(bool disabled) {
    if (disableUIHeroCallouts() != disabled) toggle(&TestDefinition::disableUIHeroCallouts);
  }

  // Tuning
  static bool hasDefinition() { return _gameDefinition; }
  static const GameDefinition& definition() { return *_gameDefinition; }
  static float endRoundMonsterEffectPresentationDuration();
  static const CheatDeathData* cheatDeathData();
  static const engine::Template* monsterDeathFeedbackParticle();
  static int getScarabMultiplier();                      // as the rules have it
  static int getFinalePlatformScore(int platformIndex);  // likewise, for the hero at play
  static int getMonsterPointsForRoom(int roomIndex, E_RunType runType, bool isChaos);

  // Definitions
  static const HeroDefinition* getHeroDefinition(E_Hero hero);
  static const Ability* getAbilityDefinition(std::string_view name);
  static const ItemDefinition* getItemDefinition(std::string_view name);
  // A hero's own, as the leaderboards number them
  static const ItemDefinition* getArmorDefinition(E_Hero hero, int assetIndex);
  static const ItemDefinition* getWeaponDefinition(E_Hero hero, int assetIndex);
  static const Ability* getAbilityDefinition(E_Hero hero, int assetIndex);
  static const PegDefinition* getPegDefinition(std::string_view name);
  static const BuffDefinition* getBuffDefinition(std::string_view name);
  static const BonusProperty* getBonusProperty(std::string_view name);
  static const Challenge* getChallengeDefinition(std::string_view name);
  static const RelicDefinition* getRelicDefinition(E_Relic relic);
  static const RuleDefinition* getRuleDefinition(std::string_view name);
  static const RunParameters* getRunParameters(std::string_view name);
  static const std::vector<const Challenge*>& getAchievementChallenges();
  static const std::vector<WoeTrinketCategory>& woeTrinkets() {
    return definition().woeTrinketsByCategory;
  }
  static const Condition* getCondition(std::string_view name);
  static const Action* getAction(std::string_view name);

  // Rooms
  static const NodeDefinition* getNodeDefinition(std::string_view name);
  static const NodeDefinition* getNodeForBiome(int biomeIndex, int worldIndex);
  static const NodeDefinition* getIntroNodeOverrideFor(int roomIndex);
  static const ItemDefinition* getIntroItemLootOverrideFor(int roomIndex, E_Hero hero);
  static const Ability* getIntroAbilityLootOverrideFor(int roomIndex, E_Hero hero);
  static const NodeDefinition* getTutorialNodeDef();
  static std::vector<const NodeDefinition*> getEliteRoomsAll();
  static const std::vector<const NodeDefinition*>& getEliteRoomsFallback();

 private:
  using Switch = bool TestDefinition::*;

  static const TestDefinition& test();
  static bool isOn(Switch which);
  static void toggle(Switch which);

  static const GameDefinition* _gameDefinition;
  static const TestDefinition* _testDefinition;
  static const TestDefinition* _chosenTestDefinition;
  static std::vector<Switch> _toggled;  // a developer has switched these to the opposite
};

}  // namespace N_game
