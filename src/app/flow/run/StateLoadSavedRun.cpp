#include "app/flow/run/StateLoadSavedRun.h"

#include "app/flow/run/StateMap.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"

namespace N_game {

void StateLoadSavedRun::onEnter(const EventArgs&) { _failedToLoad = false; }

void StateLoadSavedRun::start() {
  Profile& profile = *Profile::singleton();
  _failedToLoad = !DuskbannerStorage::loadActiveRun(profile.getProfileSlot());
  if (_failedToLoad) return;
  profile.startLoadedRun();
  fire(E_UIEvent::MapResetRequested);
  fire(E_GameEvent::EGE_MapLoadFromSave);
  stateMachine().goToState<StateMap>(true);
}

// The profile is kept; only the run is lost.
void StateLoadSavedRun::update() {
  if (!_failedToLoad) return;
  Profile::singleton()->clearHasActiveRun();
  giveUp(E_GameEvent::EGE_FailedToLoadRun);
}

}  // namespace N_game
