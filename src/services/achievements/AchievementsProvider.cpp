#include "services/achievements/AchievementsProvider.h"

#include <algorithm>

#include "services/achievements/AchievementIds.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/GameSpecificProperties.h"
#include "services/platform/GamesService.h"

namespace N_game {

void GPGAchievementProvider::tryPostAchievementEvent(std::string_view id) {
  if (GamesService::service) GamesService::service->unlockAchievement(getGPGId(id));
}

std::string GPGAchievementProvider::getGPGId(std::string_view gameID) {
  const auto found = std::ranges::find(achievementIds, gameID);
  if (found == achievementIds.end()) return std::string(gameID);
  return GameSpecificProperties::SimpleTextGameTitle +
         ("_achievement_" + std::to_string(found - achievementIds.begin()));
}

void ConsoleAchievementsProvider::tryPostAchievementEvent(std::string_view id) {
  const auto found = std::ranges::find(achievementIds, id);
  if (found == achievementIds.end()) return;
  ConsoleHelper::OnAchievementUnlocked(
      static_cast<AchievementType>(found - achievementIds.begin()));
}

}  // namespace N_game
