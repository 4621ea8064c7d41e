#include "menus/front/Transition.h"

#include "app/flow/ApplicationStateMachine.h"

namespace N_game {
namespace {

const engine::Registered<Transition> registered{"Transition"};

}  // namespace

engine::Ref<Transition> Transition::_singleton;

void Transition::describe(engine::Describe<Transition>& type) {
  using Self = Transition;
  type.base<engine::Component>()
      .required("curtain", &Self::_curtain)
      .field("logo", &Self::_logo)
      .field("defaultEnterAnimationName", &Self::_defaultEnterAnimationName)
      .field("titleEnterAnimationName", &Self::_titleEnterAnimationName)
      .field("defaultExitAnimationName", &Self::_defaultExitAnimationName)
      .field("drapesEnterAnimationName", &Self::_drapesEnterAnimationName)
      .field("drapesExitAnimationName", &Self::_drapesExitAnimationName)
      .field("logoOnlyEnterAnimationName", &Self::_logoOnlyEnterAnimationName)
      .field("logoOnlyExitAnimationName", &Self::_logoOnlyExitAnimationName)
      .method("onEnterComplete", &Self::onEnterComplete)
      .method("onExitComplete", &Self::onExitComplete)
      .method("logoExit", &Self::logoExit)
      .check<&Self::check>();
}

// A curtain that doesn't tell when it is closed or open would stop the whole game.
void Transition::check(const engine::Value& where) const {
  const auto needsClip = [&](const std::string& name, const char* method) {
    const auto tells = [&](const engine::AnimationClip* clip) {
      return clip->name() == name && clip->calls("Transition", method);
    };
    if (std::ranges::none_of(_curtain->clips(), tells)) {
      where.fail("the curtain needs a clip \"" + name + "\" that calls Transition." + method);
    }
  };
  needsClip(_defaultEnterAnimationName, "onEnterComplete");
  needsClip(_titleEnterAnimationName, "onEnterComplete");
  needsClip(_drapesEnterAnimationName, "onEnterComplete");
  needsClip(_defaultExitAnimationName, "onExitComplete");
  needsClip(_drapesExitAnimationName, "onExitComplete");
}

void Transition::enter(bool showTitle) {
  if (_state != E_State::Open) return;
  _state = E_State::Closing;
  if (_way == Opening::Drapes) {
    _curtain->play(_drapesEnterAnimationName);
  } else {
    _curtain->play(showTitle ? _titleEnterAnimationName : _defaultEnterAnimationName);
  }
}

void Transition::exit(Opening way) {
  if (_state != E_State::Closed) return;
  _state = E_State::Opening;
  _way = way;
  _curtain->play(way == Opening::Drapes ? _drapesExitAnimationName : _defaultExitAnimationName);
}

void Transition::showSet() {
  if (_state == E_State::Closed) _curtain->play(_drapesExitAnimationName);
}

void Transition::hideSet(engine::Delegate<> whenHidden) {
  _whenSetIsHidden = whenHidden;
  _curtain->play(_drapesEnterAnimationName);
}

void Transition::onEnterComplete() {
  std::exchange(_whenSetIsHidden, {})();
  if (_state != E_State::Closing) return;
  _state = E_State::Closed;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TransitionStarted);
}

void Transition::onExitComplete() {
  if (_state != E_State::Opening) return;
  _state = E_State::Open;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TransitionFinished);
}

void Transition::onFrame(float) {
  const bool isMoving = _state == E_State::Closing || _state == E_State::Opening;
  if (!_logoEnterQueued || isMoving) return;
  _logoEnterQueued = false;
  if (_logo && !std::exchange(_isLogoShown, true)) _logo->play(_logoOnlyEnterAnimationName);
}

void Transition::logoExit() {
  _logoEnterQueued = false;
  if (_logo && std::exchange(_isLogoShown, false)) _logo->play(_logoOnlyExitAnimationName);
}

void Transition::playLogo(const std::string& clip) {
  if (_logo && _isLogoShown) _logo->play(clip);
}

}  // namespace N_game
