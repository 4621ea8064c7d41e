#include "app/flow/run/StateWheelOfWoes.h"

#include "app/flow/run/StateMap.h"
#include "run/profile/Profile.h"

namespace N_game {

void StateWheelOfWoes::onEnter(const EventArgs&) { loadScene(C_WHEEL_OF_WOES_SCENE); }

void StateWheelOfWoes::onSceneLoaded() { fire(E_UIEvent::WheelOfWoesStartRequested); }

bool StateWheelOfWoes::onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) {
  if (event != E_ApplicationEvent::EAE_WheelOfWoesComplete) {
    return CurtainSceneState::onApplicationEvent(event, args);
  }
  Profile::singleton()->generateNewActMap();
  fire(E_UIEvent::StartRunMapUIRequested);
  stateMachine().goToState<StateMap>();
  return true;
}

}  // namespace N_game
