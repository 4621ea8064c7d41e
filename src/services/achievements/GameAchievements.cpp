#include "services/achievements/GameAchievements.h"

#include <array>

#include "services/achievements/AchievementTracker.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

void post(std::string_view achievement) {
  if (AchievementTracker* tracker = AchievementTracker::singleton())
    tracker->tryPostAchievementEvent(achievement);
}

void postOf(E_Hero hero, const std::string& deed) {
  static constexpr std::string_view names[] = {"Warrior", "Rogue", "Wizard", "Druid"};
  const int index = static_cast<int>(hero);
  if (index >= 0 && index < 4) post(deed + std::string(names[index]));
}

// _COUNT: the platforms show no progress of it.
AchievementType getConsoleHelperAchievementTypeFromChallengeAchievement(
    GameAchievements::E_ChallengeAchievement achievement) {
  using enum GameAchievements::E_ChallengeAchievement;
  switch (achievement) {
    case KillerJokeChallenge:
      return AchievementType::KILLER_JOKE_CHALLENGE;
    case EnemiesDefeatThemselves:
      return AchievementType::ENEMIES_DEFEAT_THEMSELVES;
    case AllClassSkillsUsed:
      return AchievementType::ALL_CLASS_SKILLS_USED;
    case DefeatMimics:
      return AchievementType::DEFEAT_MIMICS;
    default:
      return AchievementType::_COUNT;
  }
}

void postWorm(E_Hero hero) { postOf(hero, "ach_BossWorm"); }

}  // namespace

void GameAchievements::onStartRun(E_Hero heroType) { postOf(heroType, "ach_Start"); }
void GameAchievements::onTutorialComplete() { post("ach_CompleteTutorial_arcadeFTUX"); }
void GameAchievements::onHitMillionGold() { post("ach_MillionGold"); }
void GameAchievements::onHitThreeMillionGold() { post("ach_SuperHighScore"); }
void GameAchievements::onHitFiveMillionGold() { post("ach_SuperDuperHighScore"); }
void GameAchievements::onAchievedImpGoldThreshold() { post("ach_GoldFromPotionImp"); }
void GameAchievements::onAchieved20xScarab() { post("ach_20xScarab"); }
void GameAchievements::onIDAllUnstablePotions() { post("ach_IDUnstablePotions"); }
void GameAchievements::onAllRelicsUnlocked() { post("ach_CollectAllRelics"); }
void GameAchievements::onAllRelicsMastered() { post("ach_MasterAllRelics"); }
void GameAchievements::onAllUpdate1RelicsUnlocked() { post("ach_CollectAll_1_1_Relics"); }
void GameAchievements::onAllUpdate1RelicsMastered() { post("ach_MasterAll_1_1_Relics"); }
void GameAchievements::onAllEncoreUpdateRelicsUnlocked() { post("ach_CollectAll_2_0_Relics"); }
void GameAchievements::onAllEncoreUpdateRelicsMastered() { post("ach_MasterAll_2_0_Relics"); }
void GameAchievements::onAboveScreenTimerReached() { post("ach_AboveScreen"); }
void GameAchievements::onPuzzleCompleted() { post("ach_PuzzleUnlock"); }
void GameAchievements::onTreasureRoomStart() { post("ach_TreasureRoomVisit"); }
void GameAchievements::onWeeklyRunCompleted() { post("ach_BeatWeeklyRun"); }
void GameAchievements::onWinWithTenRelicsOnCompleted() { post("ach_WinWithTenRelics"); }
void GameAchievements::onWinWithFewShots() { post("ach_WinWithFewShots"); }
void GameAchievements::onHighAttackCompleted() { post("ach_HighAttack"); }
void GameAchievements::onHighLevelCompleted() { post("ach_HighLevel"); }
void GameAchievements::onHighMaxHealthCompleted() { post("ach_HighHealth"); }
void GameAchievements::onHighMaxManaCompleted() { post("ach_HighMaxMana"); }
void GameAchievements::onRunReviewTrinketGranted(int trinketQuality) {
  static constexpr const char* deeds[] = {"ach_RedTrinket", "ach_BlueTrinket", "ach_GoldTrinket"};
  if (trinketQuality >= 1 && trinketQuality <= 3) post(deeds[trinketQuality - 1]);
}
void GameAchievements::onLegendaryEquipped() { post("ach_EquipLegendary"); }
void GameAchievements::onSummonerPortalOpen() { post("ach_SummonerPortalOpen"); }

void GameAchievements::onActionPerformed(E_ActionAchievement achievement) {
  static constexpr std::array names = {
      "ShamanHealSteal", "Petrified",  "IllusionistChallenge", "ClearGelly",
      "RunesKillSkulls", "BubbleFrog", "SummonerPortalOpen"};
  post("ach_" + std::string(names.at(static_cast<std::size_t>(achievement))));
}

void GameAchievements::onChallengeComplete() { post("ach_CompleteQuest"); }

void GameAchievements::onChallengeCompleted(E_ChallengeAchievement achievement) {
  if (achievement != E_ChallengeAchievement::None) post("ach_" + engine::enumName(achievement));
}

void GameAchievements::onChallengeProgress(E_ChallengeAchievement achievement, int reached,
                                           int goal) {
  const AchievementType type = getConsoleHelperAchievementTypeFromChallengeAchievement(achievement);
  if (type == AchievementType::_COUNT || goal <= 0) return;
  ConsoleHelper::OnAchievementProgressMade(
      type, static_cast<float>(reached) / static_cast<float>(goal) * 100);
}

void GameAchievements::onEncore5CompleteWithAnyHero() { post("ach_Encore5_AnyHero"); }

void GameAchievements::onEncoreCompleteCheckRoses(int roseCount) {
  for (const int count : {1, 5, 10, 15}) {
    if (roseCount >= count) post("ach_EncoreRose_" + std::to_string(count));
  }
}

void GameAchievements::onNodeComplete(E_NodeCompleteAchievement achievement, E_Hero heroType) {
  using enum E_NodeCompleteAchievement;
  switch (achievement) {
    case None:
      return;
    case Alchemist:
    case Cycloptopus:
    case MadVirologist:
    case MadDoctor:
      return post("ach_Boss" + engine::enumName(achievement));
    case Cycloptopus2:
      return post("ach_Boss2Cycloptopus");
    case Cycloptopus3:
      return post("ach_Boss3Cycloptopus");
    case Chaos:
      return post("ach_ChaosRoom");
    case PurpleWorm:
      return postWorm(heroType);
    case Roboworm:
      postWorm(heroType);
      return post("ach_BossRoboWorm");
    case InfectedWorm:
      postWorm(heroType);
      return post("ach_BossInfectedWorm");
    default:
      return post("ach_Elite" + engine::enumName(achievement));
  }
}

}  // namespace N_game
