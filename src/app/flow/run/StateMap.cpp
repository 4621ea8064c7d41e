#include "app/flow/run/StateMap.h"

#include "app/flow/board/RoomChoice.h"
#include "app/flow/board/StateGameBoard.h"
#include "run/profile/Profile.h"
#include "save/Meta.h"
#include "services/platform/GPGHelper.h"

namespace N_game {
namespace {

constexpr int reviewRequestDepth = 16;  // in the second world

}  // namespace

void StateMap::onEnter(const EventArgs& args) {
  const bool* isLoading = args.find<bool>();
  _isLoadingSavedGame = isLoading && *isLoading;
}

void StateMap::start() {
  _setupInfo = chooseRoom(_isLoadingSavedGame);
  if (_isLoadingSavedGame) continueToBoard();
}

bool StateMap::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  if (event != E_ApplicationEvent::EAE_MapTransitionAnimsCompleted) return false;
  if (!Meta::singleton()->hasAlreadyViewedReviewRequestPrompt() &&
      Profile::singleton()->getCurrentDepth() == reviewRequestDepth) {
    GPGHelper::requestReview();
  }
  continueToBoard();
  return true;
}

void StateMap::continueToBoard() {
  if (_setupInfo.requiredSceneIds.empty()) return giveUp(E_GameEvent::EGE_FailedToLoadBoard);
  stateMachine().goToState<StateGameBoard>(_setupInfo);
}

}  // namespace N_game
