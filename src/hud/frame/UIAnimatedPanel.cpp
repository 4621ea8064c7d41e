#include "hud/frame/UIAnimatedPanel.h"

#include "app/events/OpenMenus.h"
#include "engine/system/Log.h"

namespace N_game {
namespace {

const engine::Registered<UIAnimatedPanel> registered{"UIAnimatedPanel"};

}  // namespace

void UIAnimatedPanel::describe(engine::Describe<UIAnimatedPanel>& type) {
  using Self = UIAnimatedPanel;
  type.base<engine::AnimatedPanel>()
      .field("shouldLogActions", &Self::_shouldLogActions)
      .required("animator", &Self::_animator)
      .field("enterAnimId", &Self::_enterAnimId)
      .field("exitAnimId", &Self::_exitAnimId)
      .field("waitsForEntrances", &Self::_waitsForEntrances)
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
  log("enter triggered");
  _desiredIsRevealed = true;
  move(_enterDependencies, &UIAnimatedPanel::enter);
  _dirty = !_isRevealed || isPlaying(_exitAnimId);
  log("   end of enter func");
}

void UIAnimatedPanel::exit() {
  log("exit triggered");
  _desiredIsRevealed = false;
  move(_exitDependencies, &UIAnimatedPanel::exit);
  _dirty = _isRevealed || isPlaying(_enterAnimId);
  log("   end of exit func");
}

// Panels that wait for each other would never move: one that is met again is waited for no more.
void UIAnimatedPanel::move(Panels& before, void (UIAnimatedPanel::*there)()) {
  _isVisited = true;
  std::erase_if(before, [this](const auto& panel) {
    if (!panel || !panel->_isVisited) return !panel;
    engine::log().error("The panel " + object().name() + " waits for " + panel->object().name() +
                        ", which waits for it.");
    return true;
  });
  for (const auto& panel : Panels(before)) (panel.get()->*there)();
  _isVisited = false;
}

void UIAnimatedPanel::onFrame(float) {
  if (!_dirty || isHeldBack() || !areDependenciesFinished()) return;
  log(_desiredIsRevealed ? "start enter anim" : "start exit anim");
  _animator->play(_desiredIsRevealed ? _enterAnimId : _exitAnimId);
  _dirty = false;
}

// A call may change what is wanted of the panel.
void UIAnimatedPanel::enterCompleted() {
  log("enter completed triggered");
  _isRevealed = true;
  _onEnterComplete();
  _enterListeners();
  _dirty |= _isRevealed != _desiredIsRevealed;
  log("   end of enter completed func");
}

void UIAnimatedPanel::exitCompleted() {
  log("exit completed triggered");
  _isRevealed = false;
  _onExitComplete();
  _exitListeners();
  _dirty |= _isRevealed != _desiredIsRevealed;
  log("   end of exit completed func");
}

bool UIAnimatedPanel::isHeldBack() const {
  return _waitsForEntrances && _desiredIsRevealed && OpenMenus::isAny(Menu::Entrance | Menu::Fall);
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
  if (_isVisited) return true;
  _isVisited = true;
  const bool areOthersFinished = areDependenciesFinished();
  _isVisited = false;
  return areOthersFinished && _desiredIsRevealed == _isRevealed;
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

void UIAnimatedPanel::log(const char* message) const {
  if (!_shouldLogActions) return;
  const auto word = [](bool is) { return is ? " True" : " False"; };
  engine::log().info(object().name() + word(_isRevealed) + word(_desiredIsRevealed) + word(_dirty) +
                     " " + message);
}

}  // namespace N_game
