#include "hud/frame/UIAnimatedPanel.h"

namespace N_game {
namespace {

const engine::Registered<UIAnimatedPanel> registered{"UIAnimatedPanel"};

}  // namespace

void UIAnimatedPanel::describe(engine::Describe<UIAnimatedPanel>& type) {
  using Self = UIAnimatedPanel;
  type.base<engine::AnimatedPanel>()
      .required("animator", &Self::_animator)
      .field("enterAnimId", &Self::_enterAnimId)
      .field("exitAnimId", &Self::_exitAnimId)
      .field("enterDependencies", &Self::_enterDependencies)
      .field("exitDependencies", &Self::_exitDependencies)
      .field("onEnterComplete", &Self::_onEnterComplete)
      .field("onExitComplete", &Self::_onExitComplete)
      .method("enter", &Self::enter)
      .method("exit", &Self::exit)
      .check<&Self::check>();
}

// A clip that doesn't tell its end would leave everyone waiting.
void UIAnimatedPanel::check(const engine::Value& where) const {
  const std::pair<const std::string&, const char*> ends[] = {{_enterAnimId, "enterCompleted"},
                                                             {_exitAnimId, "exitCompleted"}};
  for (const auto& [state, method] : ends) {
    const engine::AnimationClip* clip = _animator->definition()->clipOf(state);
    if (!clip || !clip->calls("AnimatedPanel", method)) {
      where.fail("the state \"" + state + "\" needs a clip that calls AnimatedPanel." + method);
    }
  }
}

void UIAnimatedPanel::enter() {
  _desiredIsRevealed = true;
  for (const auto& panel : _enterDependencies) panel->enter();
  _dirty = !_isRevealed || isPlaying(_exitAnimId);
}

void UIAnimatedPanel::exit() {
  _desiredIsRevealed = false;
  for (const auto& panel : _exitDependencies) panel->exit();
  _dirty = _isRevealed || isPlaying(_enterAnimId);
}

void UIAnimatedPanel::onFrame(float) {
  if (!_dirty || !areDependenciesFinished()) return;
  _animator->play(_desiredIsRevealed ? _enterAnimId : _exitAnimId);
  _dirty = false;
}

// A call may change what is wanted of the panel.
void UIAnimatedPanel::enterCompleted() {
  _isRevealed = true;
  _onEnterComplete();
  _enterListeners();
  _dirty |= _isRevealed != _desiredIsRevealed;
}

void UIAnimatedPanel::exitCompleted() {
  _isRevealed = false;
  _onExitComplete();
  _exitListeners();
  _dirty |= _isRevealed != _desiredIsRevealed;
}

const UIAnimatedPanel::Panels& UIAnimatedPanel::dependencies() const {
  return _desiredIsRevealed ? _enterDependencies : _exitDependencies;
}

bool UIAnimatedPanel::areDependenciesFinished() const {
  const Panels& panels = dependencies();
  return std::all_of(panels.begin(), panels.end(),
                     [](const auto& panel) { return !panel || panel->isFinishedAnimating(); });
}

bool UIAnimatedPanel::isFinishedAnimating() const {
  return areDependenciesFinished() && _desiredIsRevealed == _isRevealed;
}

void UIAnimatedPanel::setAnimationIds(std::string enterAnimationId, std::string exitAnimationId) {
  _enterAnimId = std::move(enterAnimationId);
  _exitAnimId = std::move(exitAnimationId);
  _areIdsSet = true;
}

void UIAnimatedPanel::removeExitDependency(const UIAnimatedPanel* panel) {
  const auto found = std::find(_exitDependencies.begin(), _exitDependencies.end(), panel);
  if (found != _exitDependencies.end()) _exitDependencies.erase(found);
}

}  // namespace N_game
