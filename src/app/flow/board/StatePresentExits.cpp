#include "app/flow/board/StatePresentExits.h"

#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/run/StateWheelOfWoes.h"
#include "app/input/Control.h"
#include "board/events/StageEvents.h"
#include "menus/front/Transition.h"
#include "run/dialogs/TutorialEvents.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleMan.h"

namespace N_game {

StatePresentExits::StatePresentExits() {
  addChild<StatePresentExitsPegTally>();
  addChild<StatePresentExitsMonsterRoundEndBuffEffects>();
}

void StatePresentExits::onEnter(const EventArgs&) {
  _death.reset();
  fire(E_GameEvent::EGE_ExitsRequested);
  Control::setActionSet("In-game");
}

void StatePresentExits::update() {
  if (_death.isRunning() && _death.ends(frameTime())) {
    stateMachine().goToState<StateDemoEndFlow>(false);
  }
}

bool StatePresentExits::onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) {
  switch (event) {
    case E_ApplicationEvent::EAE_ExitPresentationCompleted:
      beginExitShot();
      return true;
    case E_ApplicationEvent::EAE_ExitSelected:
      leaveBy(args.get<MapRoom::E_Exit>());
      return true;
    case E_ApplicationEvent::EAE_ReloadForCloudSaveReconciliation:
      reloadForCloudSave(stateMachine());
      return true;
    case E_ApplicationEvent::EAE_HeroHitZeroHealth:
      if (!_death.isRunning() && diesAtZeroHealth()) _death.start(deadAtZeroTime);
      return true;
    default:
      return false;
  }
}

void StatePresentExits::beginExitShot() {
  fire(E_GameEvent::EGE_TutorialRequested,
       TutorialRequestedData{.type = E_TutorialType::AfterExitsPresented});
  fire(E_GameEvent::EGE_RoundBeginning);
  fire(E_GameEvent::EGE_RoundBeginning_BuffEffectApplication);
  fire(E_GameEvent::EGE_PostBuffApplication);
}

void StatePresentExits::leaveBy(MapRoom::E_Exit exit) {
  fire(E_GameEvent::EGE_RoundEnding);
  if (_death.isRunning()) return;  // the end of the round has cost the hero's last health
  Control::setActionSet("NoInput");
  if (hasRoundEndBuffEffects()) {
    stateMachine().goToState<StatePresentExitsMonsterRoundEndBuffEffects>(exit);
  } else {
    stateMachine().goToState<StatePresentExitsPegTally>(exit);
  }
}

void StatePresentExitsMonsterRoundEndBuffEffects::onEnter(const EventArgs& args) {
  StateRoundEndBuffEffects::onEnter(args);
  _selectedExit = args.get<MapRoom::E_Exit>();
}

void StatePresentExitsMonsterRoundEndBuffEffects::onCompletion() {
  stateMachine().goToState<StatePresentExitsPegTally>(_selectedExit);
}

void StatePresentExitsPegTally::onEnter(const EventArgs& args) {
  _selectedExit = args.get<MapRoom::E_Exit>();
  _awaitingGamePresentation = _tallyComplete = false;
}

bool StatePresentExitsPegTally::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_GameScorePresentationCompleted:
      fire(E_GameEvent::EGE_PegTallyComplete, PegTallyCompleteData{.isBoardExitTally = true});
      _tallyComplete = true;
      if (!_awaitingGamePresentation) startTransition();
      return true;
    case E_ApplicationEvent::EAE_ExclusivePresentationStarted:
      _awaitingGamePresentation = true;
      return true;
    case E_ApplicationEvent::EAE_PresentationsComplete:
      _awaitingGamePresentation = false;
      if (_tallyComplete) startTransition();
      return true;
    case E_ApplicationEvent::EAE_TransitionStarted:
      finishBoard();
      return true;
    default:
      return false;
  }
}

void StatePresentExitsPegTally::startTransition() {
  Transition::singleton()->enter(false);
  fire(E_UIEvent::WallsExitRequested);
}

// The curtain is closed. Leaving a world's last room leads into the next world.
void StatePresentExitsPegTally::finishBoard() {
  Profile& profile = *Profile::singleton();
  const int world = profile.currentWorldIndex();
  profile.finishLevel(_selectedExit);

  const bool isPractice = profile.isPractising();
  if (isPractice) {
    profile.setFirstRunTutorialComplete();
  } else if (profile.readyForRunReview()) {
    return stateMachine().goToState<StateRunReview>(RunReviewStartedData{});
  }
  const bool isActBeginning = isPractice || profile.currentWorldIndex() > world;
  if (isActBeginning && RuleMan::isWheelOfWoesEnabled()) {
    return stateMachine().goToState<StateWheelOfWoes>();
  }
  fire(isPractice ? E_UIEvent::StartRunMapUIRequested : E_UIEvent::MapUIRequested);
  stateMachine().goToState<StateMap>();
}

}  // namespace N_game
