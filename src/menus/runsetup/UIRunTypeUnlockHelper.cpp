#include "engine/ui/Widget.h"
#include "run/profile/E_RunType.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Keeps the puzzles locked until the player has come far enough for them.
class UIRunTypeUnlockHelper final : public engine::Component {
 public:
  using Self = UIRunTypeUnlockHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("runType", &Self::_runType)
        .required("lockIconGO", &Self::_lockIconGO);
  }

 protected:
  void onEnabled() override {
    _lockIconGO->setActive(!isUnlocked());
    object().get<engine::Widget>()->setInteractable(isUnlocked());
  }

 private:
  bool isUnlocked() const {
    const Profile& profile = *Profile::singleton();
    return _runType == E_RunType::WeeklyChallenge ? profile.hasUnlockedRandomPotions()
                                                  : profile.hasCompletedFirstRunTutorial();
  }

  E_RunType _runType = E_RunType::INVALID;
  engine::Ref<engine::SceneObject> _lockIconGO;
};
const engine::Registered<UIRunTypeUnlockHelper> registered{"UIRunTypeUnlockHelper"};

}  // namespace
}  // namespace N_game
