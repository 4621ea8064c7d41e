#include "app/flow/StateTransition.h"

#include "menus/front/Transition.h"

namespace N_game {

void StateTransition::onEnter(const EventArgs& args) {
  _info = args.get<TransitionInfo>();
  Transition::singleton()->enter(_info->showTitle);
}

bool StateTransition::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  if (event != E_ApplicationEvent::EAE_TransitionStarted) return false;
  const TransitionInfo info = *_info;
  if (info.cleanUp) info.cleanUp();
  stateMachine().goToState(info.destination, info.destinationArgs.args());
  return true;
}

}  // namespace N_game
