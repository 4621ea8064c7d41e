#include "engine/objects/Component.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/GPGHelper.h"

namespace N_game {
namespace {

// Behind a button: opens the platform's own list of achievements, where it has one.
class UISystemAchievementDisplayHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UISystemAchievementDisplayHelper>& type) {
    type.base<Component>().method("requestAchievementUI",
                                  &UISystemAchievementDisplayHelper::requestAchievementUI);
  }

 private:
  void requestAchievementUI() {
    switch (ConsoleHelper::PlatformSpecificProperties.Platform) {
      case N_platform::Platform::Windows:
        return;
      case N_platform::Platform::Android:
        return GPGHelper::showAchievementUI();
      default:
        return ConsoleHelper::ShowAchievementsSystemUI();
    }
  }
};
const engine::Registered<UISystemAchievementDisplayHelper> registered{
    "UISystemAchievementDisplayHelper"};

}  // namespace
}  // namespace N_game
