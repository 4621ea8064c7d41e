#include "app/flow/run/StateLoadTutorial.h"

#include "app/flow/board/GameSetupInfo.h"
#include "app/flow/board/StateGameBoard.h"
#include "board/pegs/PegProvisioner.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"

namespace N_game {

void StateLoadTutorial::onEnter(const EventArgs&) {
  Profile::singleton()->setSuppressPegTally(true);
  Profile::singleton()->setSuppressFinale(true);
}

void StateLoadTutorial::start() {
  Profile& profile = *Profile::singleton();
  const NodeDefinition* node = GameParams::getTutorialNodeDef();
  if (!node || node->backgroundsOf(0).empty() || node->boardSceneIds.empty()) {
    return giveUp(E_GameEvent::EGE_FailedToLoadBoard);
  }
  profile.setLastNodeId(node->name());
  const GameSetupInfo info{
      .requiredSceneIds = {node->backgroundsOf(0).front(), node->boardSceneIds.front()},
      .spawnAllotment = PegProvisioner::getSpawnAllotment(profile.mapState()->roomIndex(),
                                                          E_RunType::Normal, false),
      .nodeDefinition = node};
  fire(E_UIEvent::MapResetRequested);
  stateMachine().goToState<StateGameBoard>(info);
}

}  // namespace N_game
