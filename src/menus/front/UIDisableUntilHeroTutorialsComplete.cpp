#include "app/input/Control.h"
#include "engine/objects/SceneObject.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Keeps something from those who are still learning the game.
class UIDisableUntilHeroTutorialsComplete final : public engine::Component {
 public:
  static void describe(engine::Describe<UIDisableUntilHeroTutorialsComplete>& type) {
    using Self = UIDisableUntilHeroTutorialsComplete;
    type.base<engine::Component>()
        .required("objToHide", &Self::_objToHide)
        .field("onlyRequireFirstTutorialComplete", &Self::_onlyRequireFirstTutorialComplete)
        .method("tryUnhide", &Self::tryUnhide);
  }

 protected:
  void onStart() override { tryUnhide(); }
  void onFrame(float) override {
    if (GameParams::disableDebugCheats() || !Control::getAction("MenuButton2") ||
        !Control::getActionStarted("DEBUG_StartWithoutTutorial")) {
      return;
    }
    Profile::singleton()->DEBUG_skipAllTutorials();
    tryUnhide();
  }

 private:
  void tryUnhide() {
    const Profile& profile = *Profile::singleton();
    _objToHide->setActive(_onlyRequireFirstTutorialComplete ? profile.hasCompletedFirstRunTutorial()
                                                            : profile.allHeroTutorialsCompleted());
  }

  engine::Ref<engine::SceneObject> _objToHide;
  bool _onlyRequireFirstTutorialComplete = false;
};
const engine::Registered<UIDisableUntilHeroTutorialsComplete> registered{
    "UIDisableUntilHeroTutorialsComplete"};

}  // namespace
}  // namespace N_game
