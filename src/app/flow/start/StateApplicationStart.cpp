#include "app/flow/start/StateApplicationStart.h"

#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/StateTransition.h"
#include "app/flow/board/StateGameBoard.h"
#include "app/flow/run/StateLoadSavedRun.h"
#include "app/flow/run/StateLoadTutorial.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/run/StateWheelOfWoes.h"
#include "app/flow/run/TestRun.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateCloudConflictReload.h"
#include "app/flow/start/StateInitProfile.h"
#include "app/flow/start/StateLedgerIntro.h"
#include "app/flow/start/StateTitle.h"
#include "app/flow/start/StateTownMenu.h"
#include "engine/input/InputSource.h"
#include "engine/system/Display.h"
#include "menus/front/Transition.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "services/achievements/AchievementTracker.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/GPGHelper.h"

namespace N_game {

StateApplicationStart::StateApplicationStart() {
  addChild<StateTransition>();
  addChild<StateCloudConflictReload>();
  addChild<StateInitProfile>();
  addChild<StateTitle>();
  addChild<StateLedgerIntro>();
  addChild<StateCharacterSelect>();
  addChild<StateLoadTutorial>();
  addChild<StateLoadSavedRun>();
  addChild<StateTownMenu>();
  addChild<StateRunReview>();
  addChild<StateWheelOfWoes>();
  addChild<StateMap>();
  addChild<StateGameBoard>();
}

void StateApplicationStart::onEnter(const EventArgs&) {
  _isWaitingOnInitialCloudSave = GPGHelper::isSignedIn;
  _initialCloudSaveState = _isWaitingOnInitialCloudSave
                               ? E_InitialCloudSaveState::WaitingOnCloudSaveFetch
                               : E_InitialCloudSaveState::Ready;
}

void StateApplicationStart::start() {
  _mapLoad = engine::current().loadAlso(C_MAP_SCENE_NAME);
  _loadOperations = {_mapLoad};
  for (std::string_view scene : {C_SETTINGS_SCENE_NAME, C_GEAR_SCENE_NAME, C_RELIC_SCENE_NAME}) {
    _loadOperations.push_back(engine::current().loadAlso(scene));
  }
  _timeWaitingOnCloudSave = 0;
  _needsToInitProfile = !Profile::singleton()->isTesting();
  if (!_needsToInitProfile) {
    _splashScreensComplete = false;  // or the title would take the place of the run
    stateMachine().goToState<StateGameBoard>(startTestRun());
  }
  if (GameParams::disableCursor()) {
    engine::services().display.setCursorLocked(true);
    engine::services().display.setCursorVisible(false);
  }
}

void StateApplicationStart::update() {
  if (!_loadOperations.empty()) waitForStart();
  if (_mapLoad && _mapLoad->isDone()) {
    // Without the map no run could go on.
    if (_mapLoad->hasFailed()) engine::current().giveUp("The map cannot be shown.");
    _mapLoad.reset();
    if (Profile::singleton()->isTesting()) fire(E_UIEvent::MapResetRequested);
  }
  if (!GameParams::disableDebugCheats()) handleDebugChords();
}

void StateApplicationStart::waitForStart() {
  const bool areAllLoaded = std::all_of(_loadOperations.begin(), _loadOperations.end(),
                                        [](const auto& load) { return load->isDone(); });
  _timeWaitingOnCloudSave += frameTime();
  const bool isCloudReady = _initialCloudSaveState == E_InitialCloudSaveState::Ready ||
                            _timeWaitingOnCloudSave > C_CLOUD_SAVE_DELAY;
  if (!areAllLoaded || !_splashScreensComplete || !isCloudReady ||
      !ConsoleHelper::HasFinishedInitialPlatformSpecificLoad()) {
    return;
  }
  Transition::singleton()->logoEnter();
  leaveForProfile();
  fire(E_GameEvent::EGE_FinishLongLoad);
  _loadOperations.clear();
}

void StateApplicationStart::leaveForProfile() {
  if (!_needsToInitProfile) {
    stateMachine().goToState<StateTitle>();
  } else if (_isWaitingOnInitialCloudSave) {
    Profile::resetSingleton();
    stateMachine().goToState<StateInitProfile>(E_InitProfileReason::HasCloudSaveOnCleanInstall);
  } else {
    stateMachine().goToState<StateInitProfile>();
  }
}

// For developers: three keys that go down in the same frame.
void StateApplicationStart::handleDebugChords() {
  using engine::Key;
  const engine::InputSource& input = engine::services().input;
  const auto pressed = [&](Key a, Key b, Key c) {
    return input.wasPressed(a) && input.wasPressed(b) && input.wasPressed(c);
  };
  if (pressed(Key::R, Key::E, Key::S)) AchievementTracker::DEBUGreset();
  if (pressed(Key::R, Key::I, Key::P)) ApplicationStateMachine::XBOX_hardRestart();
  if (pressed(Key::T, Key::W, Key::N) && Profile::singleton()->hasActiveRun()) {
    stateMachine().goToState<StateTownMenu>();
  }
}

bool StateApplicationStart::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_LoadCloudSaveOnCleanInstall:
      _initialCloudSaveState = E_InitialCloudSaveState::WaitingOnCloudSaveLocalWrite;
      return true;
    case E_ApplicationEvent::EAE_CloudHelperFinishedPendingLocalWrites:
      _initialCloudSaveState = E_InitialCloudSaveState::Ready;
      _isWaitingOnInitialCloudSave = true;  // also for a player who has signed in only by now
      return true;
    case E_ApplicationEvent::EAE_SplashScreenFinished:
      _splashScreensComplete = true;
      return true;
    default:
      return false;
  }
}

}  // namespace N_game
