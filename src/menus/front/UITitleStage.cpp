#include "menus/front/UITitleStage.h"

#include "app/flow/ApplicationStateMachine.h"
#include "menus/front/Transition.h"

namespace N_game {
namespace {

const engine::Registered<UITitleStage> registered{"UITitleStage"};

// The ways out of the title, for each menu that has one.
class UITitleExit final : public engine::Component {
 public:
  static void describe(engine::Describe<UITitleExit>& type) {
    type.base<engine::Component>()
        .method("continueGame", &UITitleExit::continueGame)
        .method("startNewGame", &UITitleExit::startNewGame)
        .method("quit", &UITitleExit::quit);
  }

 private:
  void continueGame() { UITitleStage::singleton()->continueGame(); }
  void startNewGame(E_RunType runType) { UITitleStage::singleton()->startNewGame(runType); }
  void quit() { UITitleStage::singleton()->quit(); }
};
const engine::Registered<UITitleExit> registered{"UITitleExit"};

}  // namespace

engine::Ref<UITitleStage> UITitleStage::_singleton;

void UITitleStage::describe(engine::Describe<UITitleStage>& type) {
  type.base<engine::Component>().field("onLeave", &UITitleStage::_onLeave);
}

void UITitleStage::onStart() {
  Transition::singleton()->logoEnter();
  Transition::singleton()->showSet();
}

// The set must also go when the title ends without a choice of the player.
void UITitleStage::onDestroyed() {
  if (Transition::singleton() && !isLeaving()) Transition::singleton()->hideSet({});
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
