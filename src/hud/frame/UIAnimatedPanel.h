#pragma once

#include "engine/animation/AnimatedPanel.h"
#include "engine/animation/Animator.h"
#include "engine/data/Calls.h"
#include "engine/objects/Listeners.h"

namespace N_game {

// Reveals and hides a screen, a prompt or a banner. Screens ask it to enter or exit and do what has
// to wait for that in the calls of its completion. Panels that it depends on move first.
class UIAnimatedPanel final : public engine::AnimatedPanel {
 public:
  static void describe(engine::Describe<UIAnimatedPanel>&);

  void enter();
  void exit();
  bool isRevealed() const { return _isRevealed; }  // from the end of one clip to that of the other
  bool isFinishedAnimating() const;                // with all that it waits for

  // Other clips from now on. A panel whose clips were named this way turns round in its movement;
  // any other ends it first.
  void setAnimationIds(std::string enterAnimationId, std::string exitAnimationId);

  void addExitDependency(UIAnimatedPanel* panel) { _exitDependencies.emplace_back(panel); }
  void removeExitDependency(const UIAnimatedPanel* panel);

  engine::Listeners<>& enterCompletedListeners() { return _enterListeners; }
  engine::Listeners<>& exitCompletedListeners() { return _exitListeners; }

  // Told by the clips at their end.
  void enterCompleted() override;
  void exitCompleted() override;

 protected:
  void onFrame(float) override;
  void onDisabled() override { _isRevealed = false; }

 private:
  using Panels = std::vector<engine::Ref<UIAnimatedPanel>>;

  bool isPlaying(const std::string& clip) const { return _areIdsSet && _animator->isIn(clip); }
  void move(Panels& before, void (UIAnimatedPanel::*there)());
  const Panels& dependencies() const;
  bool areDependenciesFinished() const;
  bool isHeldBack() const;
  void log(const char* message) const;
  void check(const engine::Value& where) const;

  // Authored
  bool _shouldLogActions = false;
  engine::Ref<engine::Animator> _animator;
  std::string _enterAnimId = "enter";
  std::string _exitAnimId = "exit";
  bool _waitsForEntrances = false;  // comes in only after a boss's or an elite's entrance
  Panels _enterDependencies;
  Panels _exitDependencies;
  engine::Calls<> _onEnterComplete;
  engine::Calls<> _onExitComplete;

  // Running
  bool _isRevealed = false;
  bool _desiredIsRevealed = false;
  bool _dirty = false;  // a clip is still to be started
  bool _areIdsSet = false;
  mutable bool _isVisited = false;  // by a call that goes from panel to panel
  engine::Listeners<> _enterListeners;
  engine::Listeners<> _exitListeners;
};

}  // namespace N_game
