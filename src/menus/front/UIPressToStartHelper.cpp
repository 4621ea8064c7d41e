#include "app/flow/ApplicationStateMachine.h"
#include "engine/animation/AnimationPlayer.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

// Waits in front of the title until somebody presses something, on machines where that tells who
// plays. Some of them look up the player's data before it goes on.
class UIPressToStartHelper final : public engine::Component {
 public:
  using Self = UIPressToStartHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("animator", &Self::_animator)
        .required("pressATextGO", &Self::_pressATextGO)
        .required("checkingForDataTextGO", &Self::_checkingForDataTextGO)
        .method("buttonPressed", &Self::buttonPressed);
  }

 protected:
  void onCreated() override {
    ConsoleHelper::IsCurrentlyOnTitleScreen = true;
    ConsoleHelper::OnAllowContinuingPastPressAScreen = [self = engine::Ref<Self>(this)] {
      if (self) self->ProcessButtonPressed();
    };
    ConsoleHelper::OnTitleScreenPlayButtonActionCanceled = [self = engine::Ref<Self>(this)] {
      if (self) self->setWaiting(false);
    };
    setWaiting(false);
  }

 private:
  void buttonPressed() {
    if (!ConsoleHelper::IsCurrentlyOnTitleScreen || _isWaitingOnConsole) return;
    if (!ConsoleHelper::PlatformSpecificProperties.HaltAfterPressingAOnTitle) {
      return ProcessButtonPressed();
    }
    setWaiting(true);
    ConsoleHelper::OnTitleScreenPlayButtonPressed();
  }

  void ProcessButtonPressed() {
    Profile::resetSingleton();
    if (ConsoleHelper::PlatformSpecificProperties.RefreshPlayfabNameAfterPressA)
      ConsoleHelper::TrySetPlayfabNamePeriodically(true);
    const int slot = Profile::singleton()->getProfileSlot();
    if (DuskbannerStorage::hasSettings(slot)) DuskbannerStorage::loadSettings(slot);
    ConsoleHelper::IsCurrentlyOnTitleScreen = false;
    setWaiting(false);
    _animator->play("presstostart-exit");
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ProfileDisplayNameConfirmed);
  }

  void setWaiting(bool isWaiting) {
    _isWaitingOnConsole = isWaiting;
    _pressATextGO->setActive(!isWaiting);
    _checkingForDataTextGO->setActive(isWaiting);
  }

  engine::Ref<engine::AnimationPlayer> _animator;
  engine::Ref<engine::SceneObject> _pressATextGO;
  engine::Ref<engine::SceneObject> _checkingForDataTextGO;
  bool _isWaitingOnConsole = false;
};
const engine::Registered<UIPressToStartHelper> registered{"UIPressToStartHelper"};

}  // namespace
}  // namespace N_game
