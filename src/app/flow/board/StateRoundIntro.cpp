#include "app/flow/board/StateRoundIntro.h"

#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "board/events/StageEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "run/dialogs/TutorialEvents.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {

StateRoundIntro::StateRoundIntro() {
  addChild<StateRoundIntroPresentation>();
  addChild<StateRoundIntroBoardStart>();
  addChild<StateRoundIntroSaveGame>();
  addChild<StateRoundIntroTutorials>();
}

void StateRoundIntro::onEnter(const EventArgs& args) { _info = args.get<RoundIntroInfo>(); }

void StateRoundIntro::start() {
  fire(E_GameEvent::EGE_RoundIntroBeginning);
  if (!_info->isLoadingSavedGame) {
    return stateMachine().goToState<StateRoundIntroPresentation>(*_info);
  }
  fire(E_GameEvent::EGE_LoadSaveGameIntoBoardComplete);
  fire(E_GameEvent::EGE_SkippingRoundIntroPresentation);
  stateMachine().goToState<StateRoundIntroTutorials>(*_info);
}

bool StateRoundIntro::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_EarlyExitPresentRequested:
      _info->nextState = typeid(StatePresentExits);
      return true;
    case E_ApplicationEvent::EAE_RoundIntroCompleted:
      stateMachine().goToState(_info->nextState);
      return true;
    default:
      return false;
  }
}

void PresentingRoundIntroStep::onEnter(const EventArgs& args) {
  RoundIntroStep::onEnter(args);
  _awaitingPresentations = false;
}

bool PresentingRoundIntroStep::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_ExclusivePresentationStarted:
      _awaitingPresentations = true;
      return true;
    case E_ApplicationEvent::EAE_PresentationsComplete:
      _awaitingPresentations = false;
      return true;
    default:
      return false;
  }
}

void StateRoundIntroPresentation::onEnter(const EventArgs& args) {
  PresentingRoundIntroStep::onEnter(args);
  _heroReadyForLaunch = false;
}

void StateRoundIntroPresentation::start() {
  fire(E_GameEvent::EGE_RoundIntroPresentationRequested);
}

void StateRoundIntroPresentation::update() {
  if (_awaitingPresentations || !_heroReadyForLaunch) return;
  if (Profile::singleton()->getCurrentRoundIndex() == 0) {
    stateMachine().goToState<StateRoundIntroBoardStart>(info());
  } else {
    stateMachine().goToState<StateRoundIntroSaveGame>(info());
  }
}

bool StateRoundIntroPresentation::onApplicationEvent(E_ApplicationEvent event,
                                                     const EventArgs& args) {
  if (event != E_ApplicationEvent::EAE_HeroReadyForLaunch) {
    return PresentingRoundIntroStep::onApplicationEvent(event, args);
  }
  _heroReadyForLaunch = true;
  return true;
}

void StateRoundIntroBoardStart::start() {
  const bool isTreasureRoom = Profile::singleton()->mapState()->currentRoom()->isTreasureRoom();
  if (isTreasureRoom) GameAchievements::onTreasureRoomStart();
  fire(E_GameEvent::EGE_BoardStart, BoardStartData{.isTreasureRoom = isTreasureRoom});
}

void StateRoundIntroBoardStart::update() {
  if (_awaitingPresentations) return;
  stateMachine().goToState<StateRoundIntroSaveGame>(info());
}

void StateRoundIntroSaveGame::start() {
  using BoardState = Profile::E_BoardState;
  BoardState boardState = BoardState::INVALID;
  if (info().nextState == typeid(StatePlaying)) boardState = BoardState::Normal;
  if (info().nextState == typeid(StatePresentExits)) boardState = BoardState::PresentingExits;
  Profile& profile = *Profile::singleton();
  profile.updateCurrentBoardState(boardState);
  if (!profile.isPractising()) DuskbannerStorage::saveGame(profile.getProfileSlot());
}

void StateRoundIntroSaveGame::update() {
  stateMachine().goToState<StateRoundIntroTutorials>(info());
}

void StateRoundIntroTutorials::onEnter(const EventArgs& args) {
  RoundIntroStep::onEnter(args);
  _isWaitingOnTutorial = false;
}

void StateRoundIntroTutorials::start() {
  if (info().isLevelStart) {
    fire(E_GameEvent::EGE_TutorialRequested,
         TutorialRequestedData{.type = E_TutorialType::LevelStart});
  }
  fire(E_GameEvent::EGE_TutorialRequested,
       TutorialRequestedData{.type = E_TutorialType::RoundStart});
  BuffMan::tryTutorials();
}

void StateRoundIntroTutorials::update() {
  if (_isWaitingOnTutorial) return;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_RoundIntroCompleted);
}

bool StateRoundIntroTutorials::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_TutorialOpened:
      _isWaitingOnTutorial = true;
      return true;
    case E_ApplicationEvent::EAE_TutorialCompleted:
    case E_ApplicationEvent::EAE_TutorialNotFound:  // a tutorial was to go on, but has no next part
      _isWaitingOnTutorial = false;
      return true;
    default:
      return false;
  }
}

}  // namespace N_game
