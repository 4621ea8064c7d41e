#include "menus/UITitleStage.h"

#include "app/flow/ApplicationStateMachine.h"
#include "menus/Transition.h"

namespace N_game {
namespace {

const engine::Registered<UITitleStage> registered{"UITitleStage"};

}  // namespace

void UITitleStage::describe(engine::Describe<UITitleStage>& type) {
  using Self = UITitleStage;
  type.base<engine::Component>()
      .required("curtain", &Self::_curtain)
      .field("closeAnimationName", &Self::_closeAnimationName)
      .method("continueGame", &Self::continueGame)
      .method("startNewGame", &Self::startNewGame)
      .method("quit", &Self::quit)
      .method("onClosed", &Self::onClosed)
      .check<&Self::check>();
}

void UITitleStage::check(const engine::Value& where) const {
  const auto& clips = _curtain->clips();
  const auto tells = [&](const engine::AnimationClip* clip) {
    return clip->name() == _closeAnimationName && clip->calls("UITitleStage", "onClosed");
  };
  if (std::none_of(clips.begin(), clips.end(), tells)) {
    where.fail("\"" + _closeAnimationName + "\" must call UITitleStage.onClosed");
  }
}

void UITitleStage::onStart() { Transition::singleton()->logoEnter(); }

void UITitleStage::startNewGame(E_RunType runType) {
  _runType = runType;
  leave(E_ApplicationEvent::EAE_TitleNewGame);
}

void UITitleStage::leave(E_ApplicationEvent choice) {
  _choice = choice;
  Transition::singleton()->logoExit();
  _curtain->play(_closeAnimationName);
}

void UITitleStage::onClosed() {
  if (_choice == E_ApplicationEvent::EAE_TitleNewGame) {
    ApplicationStateMachine::fireEvent(_choice, _runType);
  } else {
    ApplicationStateMachine::fireEvent(_choice);
  }
}

}  // namespace N_game
