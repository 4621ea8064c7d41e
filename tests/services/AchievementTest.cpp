#include "TestBed.h"
#include "services/ScriptedGamesService.h"
#include "services/achievements/AchievementIds.h"
#include "services/achievements/AchievementTracker.h"
#include "services/achievements/GameAchievements.h"

using namespace N_game;

namespace {

template <class Enum>
void postEach(void (*post)(Enum)) {
  for (const auto& member : engine::enumMembers<Enum>()) post(static_cast<Enum>(member.second));
}

// Everything that the game ever reports.
void reportAll() {
  using Game = GameAchievements;
  for (const auto report : {Game::onTutorialComplete,
                            Game::onHitMillionGold,
                            Game::onHitThreeMillionGold,
                            Game::onHitFiveMillionGold,
                            Game::onAchievedImpGoldThreshold,
                            Game::onAchieved20xScarab,
                            Game::onIDAllUnstablePotions,
                            Game::onAllRelicsUnlocked,
                            Game::onAllRelicsMastered,
                            Game::onAllUpdate1RelicsUnlocked,
                            Game::onAllUpdate1RelicsMastered,
                            Game::onAllEncoreUpdateRelicsUnlocked,
                            Game::onAllEncoreUpdateRelicsMastered,
                            Game::onEncore5CompleteWithAnyHero,
                            Game::onAboveScreenTimerReached,
                            Game::onPuzzleCompleted,
                            Game::onTreasureRoomStart,
                            Game::onWeeklyRunCompleted,
                            Game::onWinWithTenRelicsOnCompleted,
                            Game::onWinWithFewShots,
                            Game::onHighAttackCompleted,
                            Game::onHighLevelCompleted,
                            Game::onHighMaxHealthCompleted,
                            Game::onHighMaxManaCompleted,
                            Game::onChallengeComplete,
                            Game::onLegendaryEquipped,
                            Game::onSummonerPortalOpen}) {
    report();
  }
  for (int quality = 0; quality < 5; ++quality) Game::onRunReviewTrinketGranted(quality);
  Game::onEncoreCompleteCheckRoses(15);
  postEach(Game::onStartRun);
  postEach(Game::onActionPerformed);
  postEach(Game::onChallengeCompleted);
  for (const auto& node : engine::enumMembers<Game::E_NodeCompleteAchievement>()) {
    for (const E_Hero hero : {E_Hero::EH_INVALID, E_Hero::EH_Warrior, E_Hero::EH_Rogue,
                              E_Hero::EH_Wizard, E_Hero::EH_Dryad}) {
      Game::onNodeComplete(static_cast<Game::E_NodeCompleteAchievement>(node.second), hero);
    }
  }
}

}  // namespace

TEST(Achievements, AllEightyHaveTheirMomentAndNoOtherIsPosted) {
  const TestBed bed(CONTENT_FOLDER);
  ScriptedGamesService service;
  engine::SceneObject::make("Achievements").add<AchievementTracker>();
  reportAll();
  std::set<std::string> all;
  for (const std::string_view id : achievementIds) all.insert(GPGAchievementProvider::getGPGId(id));
  EXPECT_EQ(service.achievements, all);
}
