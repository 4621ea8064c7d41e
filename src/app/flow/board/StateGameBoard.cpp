#include "app/flow/board/StateGameBoard.h"

#include "app/flow/board/StateDialogInterlude.h"
#include "app/flow/board/StateFinale.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/board/StateResolution.h"
#include "app/flow/board/StateRoundIntro.h"
#include "app/flow/board/StateSetup.h"
#include "app/flow/run/DemoRestartRequest.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateDemoRestart.h"
#include "board/ObjectMan.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "presentation/sound/AudioMan.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"

namespace N_game {

StateGameBoard::StateGameBoard() {
  addChild<StateSetup>();
  addChild<StateDialogInterlude>();
  addChild<StateRoundIntro>();
  _playing = &addChild<StatePlaying>();
  addChild<StateResolution>();
  addChild<StateFinale>();
  addChild<StatePresentExits>();
  addChild<StateDemoRestart>(*this);
  addChild<StateDemoEndFlow>();
}

void StateGameBoard::onEnter(const EventArgs& args) {
  const GameSetupInfo* info = args.find<GameSetupInfo>();
  _setupInfo = info ? *info : GameSetupInfo{};
  _playing->forgetBoard();
  if (_setupInfo.nodeDefinition) {
    AudioMan::singleton()->playMusicClip(_setupInfo.nodeDefinition->musicClip);
  }
  ObjectMan::reset();

  engine::Engine& engine = engine::current();
  _loadOperations = {engine.load(C_GAME_SCENE_NAME)};
  for (const std::string& scene : _setupInfo.requiredSceneIds) {
    _loadOperations.push_back(engine.loadAlso(scene));
  }
  _loadOperations.push_back(engine.loadAlso(C_GAME_UI_SCENE_NAME));
  _loadOperations.push_back(engine.loadAlso(C_EXITS_SCENE_NAME));
  fire(E_GameEvent::EGE_StartLongLoad);
}

void StateGameBoard::update() {
  Profile::singleton()->updateDuration(frameTime());
  if (isDemoRestartRequested()) stateMachine().goToState<StateDemoRestart>();
  const bool areAllDone = std::all_of(_loadOperations.begin(), _loadOperations.end(),
                                      [](const auto& load) { return load->isDone(); });
  if (!_loadOperations.empty() && areAllDone) finishLoading();
}

void StateGameBoard::finishLoading() {
  const bool hasOneFailed = std::any_of(_loadOperations.begin(), _loadOperations.end(),
                                        [](const auto& load) { return load->hasFailed(); });
  _loadOperations.clear();
  if (hasOneFailed) {
    fire(E_GameEvent::EGE_FinishLongLoad);
    return giveUp(E_GameEvent::EGE_FailedToLoadBoard);
  }
  if (!stateMachine().isStateTypeActive<StateDemoRestart>()) {
    stateMachine().goToState<StateSetup>(_setupInfo);
  }
  fire(E_GameEvent::EGE_FinishLongLoad);
}

bool StateGameBoard::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  if (event != E_ApplicationEvent::EAE_VictoryTriggered) return false;
  stateMachine().goToState<StateDemoEndFlow>(true);
  return true;
}

void StateGameBoard::onExit() {
  ObjectMan::reset();
  if (auto* collisions = BoardCollisionCoordinator::singleton()) collisions->reset();
}

}  // namespace N_game
