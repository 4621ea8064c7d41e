#include "app/flow/StateWheelOfWoes.h"

#include "app/flow/StateMap.h"
#include "run/Profile.h"

namespace N_game {

void StateWheelOfWoes::onEnter(const EventArgs&) { loadScene(C_WHEEL_OF_WOES_SCENE); }

void StateWheelOfWoes::onSceneLoaded() { fire(E_UIEvent::WheelOfWoesStartRequested); }

bool StateWheelOfWoes::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_TransitionStarted:
      fire(E_UIEvent::RunReviewCurtainsClosed);
      return true;
    case E_ApplicationEvent::EAE_TransitionFinished:
      fire(E_UIEvent::RunReviewCurtainsOpen);
      return true;
    case E_ApplicationEvent::EAE_WheelOfWoesComplete:
      Profile::singleton()->generateNewActMap();
      fire(E_UIEvent::StartRunMapUIRequested);
      stateMachine().goToState<StateMap>();
      return true;
    default:
      return false;
  }
}

}  // namespace N_game
