#include "app/flow/start/StateInitProfile.h"

#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "run/challenges/ChallengeMan.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/GPGHelper.h"
#include "services/platform/PlatformMan.h"

namespace N_game {

void StateInitProfile::onEnter(const EventArgs& args) {
  if (const auto* reason = args.find<E_InitProfileReason>()) _reason = *reason;
  Control::pushActionSet("PopupMenu");
  _skipProfileScene = false;

  const auto& platform = ConsoleHelper::PlatformSpecificProperties;
  if (platform.Platform == N_platform::Platform::Android) {
    _skipProfileScene = GPGHelper::authenticationCheckComplete;
  } else if (!GameParams::isDemoMode() && !PlatformMan::singleton().isSteam() &&
             platform.ShouldShowPressAScreen) {
    engine::current().load(C_INIT_PROFILE_SCENE_NAME);
  } else {
    _skipProfileScene = true;
  }
}

void StateInitProfile::update() {
  if (_skipProfileScene) finalize();
}

bool StateInitProfile::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_GPGAUTHENTICATIONCOMPELTE:
      if (!_skipProfileScene) finalize();
      return true;
    case E_ApplicationEvent::EAE_ProfileDisplayNameConfirmed:
      finalize();
      return true;
    default:
      return false;
  }
}

void StateInitProfile::finalize() {
  if (_reason != E_InitProfileReason::Unspecified) fire(E_GameEvent::EGE_SaveReconciledFromCloud);

  const int slot = Profile::singleton()->getProfileSlot();
  if (!DuskbannerStorage::hasSaveGame(slot, false)) {
    ChallengeMan::singleton()->trackAllAchievementChallenges();
    DuskbannerStorage::saveGame(slot);
  } else if (!DuskbannerStorage::loadProfile(slot)) {
    ChallengeMan::singleton()->trackAllAchievementChallenges();
    fire(E_GameEvent::EGE_FailedToLoadProfile);
  }
  ConsoleHelper::LoadCloudSaveFromSlot(slot);
  ConsoleHelper::OnForceReturnToTitleScreen = &ApplicationStateMachine::XBOX_hardRestart;
  stateMachine().goToState<StateTitle>();
}

}  // namespace N_game
