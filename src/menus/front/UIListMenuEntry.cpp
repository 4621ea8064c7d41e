#include "menus/front/UIListMenuEntry.h"

#include "run/profile/Profile.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<UIListMenuEntry> registered{"UIListMenuEntry"};

bool isOneOf(std::initializer_list<N_platform::Platform> platforms) {
  const auto own = ConsoleHelper::PlatformSpecificProperties.Platform;
  return std::find(platforms.begin(), platforms.end(), own) != platforms.end();
}

}  // namespace

void UIListMenuEntry::describe(engine::Describe<UIListMenuEntry>& type) {
  type.base<engine::Component>()
      .field("isHalf", &UIListMenuEntry::_isHalf)
      .field("ignoreForConsoles", &UIListMenuEntry::_ignoreForConsoles)
      .field("ignoreForIOSandTVOS", &UIListMenuEntry::_ignoreForIOSandTVOS)
      .field("ignoreWithoutActiveRun", &UIListMenuEntry::_ignoreWithoutActiveRun)
      .field("ignoreIfPlatformHasNoAchievements",
             &UIListMenuEntry::_ignoreIfPlatformHasNoAchievements);
}

bool UIListMenuEntry::ShouldIgnore() const {
  using enum N_platform::Platform;
  const Profile* profile = Profile::singleton();
  return (_ignoreForConsoles && isOneOf({XboxOne, Switch, PS4})) ||
         (_ignoreForIOSandTVOS && isOneOf({iOS, tvOS, Android})) ||
         (_ignoreIfPlatformHasNoAchievements &&
          !ConsoleHelper::PlatformSpecificProperties.CanShowAchievementSystemUI) ||
         (_ignoreWithoutActiveRun && !(profile && profile->hasActiveRun()));
}

}  // namespace N_game
