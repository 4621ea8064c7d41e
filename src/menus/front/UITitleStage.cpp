#include "menus/front/UITitleStage.h"

#include "app/flow/ApplicationStateMachine.h"
#include "menus/front/Transition.h"

namespace N_game {
namespace {

const engine::Registered<UITitleStage> registered{"UITitleStage"};

}  // namespace

void UITitleStage::describe(engine::Describe<UITitleStage>& type) {
  type.base<engine::Component>()
      .field("onLeave", &UITitleStage::_onLeave)
      .method("continueGame", &UITitleStage::continueGame)
      .method("startNewGame", &UITitleStage::startNewGame)
      .method("quit", &UITitleStage::quit);
}

void UITitleStage::onStart() {
  Transition::singleton()->logoEnter();
  Transition::singleton()->showSet();
}

// Not every way out of the title is a choice of the player.
void UITitleStage::onDestroyed() {
  const bool isHidden = _choice != E_ApplicationEvent::EAE_INVALID;
  if (Transition::singleton() && !isHidden) Transition::singleton()->hideSet({});
}

void UITitleStage::startNewGame(E_RunType runType) {
  _runType = runType;
  leave(E_ApplicationEvent::EAE_TitleNewGame);
}

void UITitleStage::leave(E_ApplicationEvent choice) {
  _choice = choice;
  _onLeave();
  Transition::singleton()->logoExit();
  Transition::singleton()->hideSet(engine::Delegate<>::to<&UITitleStage::carryOut>(this));
}

void UITitleStage::carryOut() {
  if (_choice == E_ApplicationEvent::EAE_TitleNewGame) {
    ApplicationStateMachine::fireEvent(_choice, _runType);
  } else {
    ApplicationStateMachine::fireEvent(_choice);
  }
}

}  // namespace N_game
