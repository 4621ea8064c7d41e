#include "app/flow/start/StateCloudConflictReload.h"

#include "app/flow/start/StateInitProfile.h"
#include "run/profile/Profile.h"

namespace N_game {

void StateCloudConflictReload::onEnter(const EventArgs&) {
  loadScene("cloudReloadDummyScene", Indicator::Hidden);
}

void StateCloudConflictReload::onSceneLoaded() {
  Profile::resetSingleton();
  stateMachine().goToState<StateInitProfile>(E_InitProfileReason::CloudSaveReconciliation);
}

}  // namespace N_game
