#pragma once

#include "app/events/Subscriptions.h"
#include "heroes/E_Hero.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/runsetup/UICharacterSelectOption.h"
#include "menus/runsetup/UICharacterSelectTab.h"
#include "menus/runsetup/UIStartRunButton.h"

namespace engine {
class SoundClip;
}

namespace N_game {

// Hero select: the player looks at the heroes, one after the other, and sets out with one.
class UICharacterSelectMenu final : public engine::Component {
 public:
  static void describe(engine::Describe<UICharacterSelectMenu>&);

  void setNextOption(int direction);  // 1: the next, -1: the one before, round and round
  void setCurrentOption(int newIndex);
  void confirm();
  void cancel();

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  void check(const engine::Value& where) const;
  void open();
  bool isListening() const;  // unless another menu lies over this one
  void onIsVisible();
  void onExitComplete();
  void showOption(bool isCurrent);
  bool isCurrentHero(E_Hero hero) const { return _currentIndex == static_cast<int>(hero); }
  bool isSelectable() const;
  void refreshEncoreRannkDisplay();
  void playCheats();
  void setOut();

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  // By E_Hero
  std::vector<engine::Ref<engine::SceneObject>> _charDescriptions;  // seen while that one is chosen
  std::vector<engine::Ref<UICharacterSelectTab>> _charTabs;
  std::vector<engine::Ref<UICharacterSelectOption>> _charHeroVisuals;
  std::vector<engine::Ref<engine::SceneObject>> _encoreCounters;  // the first is of rank 1
  engine::Ref<UIStartRunButton> _startButton;
  const engine::SoundClip* _startRunCelebrationAudio = nullptr;

  // Running
  int _currentIndex = 0;
  bool _isVisible = false;
  float _deafToBack = 0;  // seconds
  bool _isSelectionComplete = false;
  Subscriptions _events;
};

}  // namespace N_game
