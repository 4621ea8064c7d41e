#include "app/flow/CurtainSceneState.h"

namespace N_game {

bool CurtainSceneState::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_TransitionStarted:
      fire(E_UIEvent::RunReviewCurtainsClosed);
      return true;
    case E_ApplicationEvent::EAE_TransitionFinished:
      fire(E_UIEvent::RunReviewCurtainsOpen);
      return true;
    default:
      return false;
  }
}

}  // namespace N_game
