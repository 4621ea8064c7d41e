#include "services/achievements/GameAchievements.h"

#include "services/achievements/AchievementTracker.h"

namespace N_game {
namespace {

void post(std::string_view achievement) {
  if (AchievementTracker* tracker = AchievementTracker::singleton()) tracker->post(achievement);
}

void postWorm(E_Hero hero) {
  static constexpr std::string_view worms[] = {"ach_BossWormWarrior", "ach_BossWormRogue",
                                               "ach_BossWormWizard", "ach_BossWormDruid"};
  const int index = static_cast<int>(hero);
  if (index >= 0 && index < 4) post(worms[index]);
}

}  // namespace

void GameAchievements::onTutorialComplete() { post("ach_CompleteTutorial_arcadeFTUX"); }
void GameAchievements::onTreasureRoomStart() { post("ach_TreasureRoomVisit"); }
void GameAchievements::onWeeklyRunCompleted() { post("ach_BeatWeeklyRun"); }
void GameAchievements::onWinWithTenRelicsOnCompleted() { post("ach_WinWithTenRelics"); }
void GameAchievements::onWinWithFewShots() { post("ach_WinWithFewShots"); }
void GameAchievements::onHighAttackCompleted() { post("ach_HighAttack"); }
void GameAchievements::onHighLevelCompleted() { post("ach_HighLevel"); }
void GameAchievements::onHighMaxHealthCompleted() { post("ach_HighHealth"); }
void GameAchievements::onHighMaxManaCompleted() { post("ach_HighMaxMana"); }
void GameAchievements::onLegendaryEquipped() { post("ach_EquipLegendary"); }

void GameAchievements::onChallengeComplete() { post("ach_CompleteQuest"); }

void GameAchievements::onChallengeCompleted(E_ChallengeAchievement achievement) {
  if (achievement != E_ChallengeAchievement::None) post("ach_" + engine::enumName(achievement));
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
