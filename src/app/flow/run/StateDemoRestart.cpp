#include "app/flow/run/StateDemoRestart.h"

#include "app/flow/board/StateGameBoard.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "menus/front/Transition.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {

void StateDemoRestart::onEnter(const EventArgs&) {
  Control::setActionSet("NoInput");  // or a menu might be opened that the title never closes
  Transition::singleton()->enter(false);
  fire(E_UIEvent::WallsExitRequested);
}

// The curtain closes only from wide open, and may have been anywhere when the player left.
void StateDemoRestart::update() {
  if (!_board.areScenesLoaded()) return;
  Transition& curtain = *Transition::singleton();
  if (curtain.state() == Transition::E_State::Closed) {
    goToTitle();
  } else {
    curtain.enter(false);
  }
}

bool StateDemoRestart::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  if (event == E_ApplicationEvent::EAE_TransitionStarted) goToTitle();
  return false;
}

void StateDemoRestart::goToTitle() {
  stateMachine().goToState<StateTitle>(TitleScreenSetupInfo{.showLogoEnter = true});
}

void StateDemoRestart::onExit() { AudioMan::singleton()->playTitleScreenMusic(); }

}  // namespace N_game
