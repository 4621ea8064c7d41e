#include "run/review/CurtainShow.h"

#include "app/events/E_UIEvent.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "menus/front/Transition.h"

namespace N_game {

void CurtainShow::describe(engine::Describe<CurtainShow>& type) {
  type.base<engine::Component>()
      .required("menu", &CurtainShow::_menu)
      .method("wrapItUp", &CurtainShow::wrapItUp);
}

void CurtainShow::onEnabled() {
  _events.join<&CurtainShow::onStartRequested>(_start, this);
  _events.join<&CurtainShow::onCurtainsOpen>(E_UIEvent::RunReviewCurtainsOpen, this);
  _events.join<&CurtainShow::onCurtainsClosed>(E_UIEvent::RunReviewCurtainsClosed, this);
}

void CurtainShow::onStartRequested(const EventArgs& args) {
  Control::setActionSet("Menu");
  prepare(args);
  Transition::singleton()->exit(Transition::Opening::Drapes);
}

void CurtainShow::wrapItUp() {
  _isOver = true;
  _menu->closeMenu();
  Transition::singleton()->enter(false);
}

void CurtainShow::onCurtainsClosed() {
  if (_isOver) ApplicationStateMachine::fireEvent(_end);
}

}  // namespace N_game
