#include "app/flow/StateCloudConflictReload.h"

#include "app/flow/StateInitProfile.h"
#include "run/Profile.h"

namespace N_game {

void StateCloudConflictReload::onEnter(const EventArgs&) {
  loadScene("cloudReloadDummyScene", Indicator::Hidden);
}

void StateCloudConflictReload::onSceneLoaded() {
  Profile::resetSingleton();
  stateMachine().goToState<StateInitProfile>(E_InitProfileReason::CloudSaveReconciliation);
}

}  // namespace N_game
