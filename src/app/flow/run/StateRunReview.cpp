#include "app/flow/run/StateRunReview.h"

#include "app/flow/run/StateMap.h"
#include "app/flow/start/StateTitle.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"

namespace N_game {

void StateRunReview::onEnter(const EventArgs& args) {
  loadScene(C_RUN_REVIEW_SCENE);
  _rrsData = args.get<RunReviewStartedData>();
  if (_rrsData.runReviewType == RunReviewType::MidRun) Profile::singleton()->witnessMidRunReview();
}

void StateRunReview::onSceneLoaded() { fire(E_UIEvent::RunReviewStartRequested, _rrsData); }

bool StateRunReview::onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) {
  if (event != E_ApplicationEvent::EAE_RunReviewComplete) {
    return CurtainSceneState::onApplicationEvent(event, args);
  }
  leave();
  return true;
}

void StateRunReview::leave() {
  if (_rrsData.runReviewType == RunReviewType::MidRun) {
    fire(E_UIEvent::MapUIRequested);
    return stateMachine().goToState<StateMap>();
  }
  if (_rrsData.runType == E_RunType::WeeklyChallenge) {
    Profile::singleton()->setWaitingForAppleNotificationPermPrompt(true);
  }
  // Keeps which talks were heard, so that a player who quits now doesn't hear them again.
  DuskbannerStorage::saveGame(Profile::singleton()->getProfileSlot());
  stateMachine().goToState<StateTitle>(
      TitleScreenSetupInfo{.skipToRunTypeMenu = true, .runTypeToHighlight = _rrsData.runType});
}

void StateRunReview::onExit() {
  if (_rrsData.runReviewType == RunReviewType::MidRun) return;
  AudioMan::singleton()->playTitleScreenMusic();
}

}  // namespace N_game
