#include "services/achievements/AchievementTracker.h"

#include "engine/objects/SceneObject.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

std::unique_ptr<AchievementsProvider> makeProvider() {
  const N_platform::PlatformProperties& platform = ConsoleHelper::PlatformSpecificProperties;
  if (platform.Platform == N_platform::Platform::Android) {
    return std::make_unique<GPGAchievementProvider>();
  }
  if (platform.SupportsAchievements) return std::make_unique<ConsoleAchievementsProvider>();
  return std::make_unique<TestAchievementsProvider>();
}

}  // namespace

engine::Ref<AchievementTracker> AchievementTracker::_singleton;

void AchievementTracker::onCreated() {
  _provider = makeProvider();
  if (_singleton) return object().destroy();
  _singleton = this;
}

void AchievementTracker::DEBUGreset() {
  if (_singleton) _singleton->_provider->reset();
}

void AchievementTracker::DEBUGdumpToLog() {
  if (_singleton) _singleton->_provider->dumpToLog();
}

}  // namespace N_game
