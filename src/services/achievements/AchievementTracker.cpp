#include "services/achievements/AchievementTracker.h"

#include "engine/system/Log.h"

namespace N_game {

engine::Ref<AchievementTracker> AchievementTracker::_singleton;

void AchievementTracker::onCreated() { _singleton = this; }

void AchievementTracker::DEBUGreset() { engine::log().info("there are no achievements to reset"); }

void AchievementTracker::post(std::string_view achievement) {
  engine::log().info("achievement event " + std::string(achievement));
}

}  // namespace N_game
