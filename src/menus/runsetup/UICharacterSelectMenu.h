#pragma once

#include "app/events/Subscriptions.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Widget.h"
#include "heroes/E_Hero.h"
#include "hud/frame/UIAnimatedPanel.h"

namespace engine {
class SoundClip;
}

namespace N_game {

// One of the heroes on the stage.
struct CharacterSelectOption {
  static void describe(engine::Describe<CharacterSelectOption>&);

  engine::Ref<engine::Animator> animator;            // "UI-char-select-hero-enter" and "-exit"
  engine::Ref<engine::SceneObject> charDescription;  // seen only while this hero is chosen
};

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
  void open();
  void onMenuOpened() { ++_menusOver; }
  void onMenuClosed() { _menusOver = std::max(0, _menusOver - 1); }
  bool isListening() const { return _isVisible && !_isSelectionComplete && _menusOver == 0; }
  void onIsVisible();
  void onExitComplete();
  void showOption(int index, bool isCurrent);
  void refreshStartButton();
  bool isSelectable() const;

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  std::vector<CharacterSelectOption> _options;  // by E_Hero
  engine::Ref<engine::Widget> _startButton;
  engine::Ref<engine::TextRenderer> _startButtonText;
  const engine::SoundClip* _startRunCelebrationAudio = nullptr;
  const engine::SoundClip* _unavailableClip = nullptr;

  // Running
  int _currentIndex = 0;
  bool _isVisible = false;
  int _menusOver = 0;  // the hero's things, relics or the seed, over this one
  bool _isSelectionComplete = false;
  Subscriptions _events;
};

}  // namespace N_game
