#pragma once

#include "app/events/Subscriptions.h"
#include "engine/ui/HeldStick.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/runsetup/UICharacterSelectOption.h"
#include "menus/runsetup/UIEncoreMenuItem.h"
#include "menus/runsetup/UIStartRunButton.h"

namespace engine {
class SoundClip;
}

namespace N_game {

struct EncoreMenuOpenRequestedData {
  E_Hero heroType = E_Hero::EH_INVALID;
};

// Between the hero's choice and the run, the player takes an encore rank from the shelf. Who has
// not won yet doesn't meet it: the run begins at once.
class UIEncoreMenu final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEncoreMenu>&);

  void setNextOption(int direction);  // 1: the next, -1: the one before, round and round
  void setCurrentOption(int newIndex);
  void confirm();
  void cancel();

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override;

 private:
  void check(const engine::Value& where) const;
  void onEncoreOpenRequested(const EncoreMenuOpenRequestedData& request);
  void setOutAtOnce();
  void tryFirstTimeProfileDataInitChecks() const;
  void onIsVisible();
  void onExitComplete();
  void onStringTablesLoaded();
  void followStick(float time);

  const UIEncoreMenuItem& current() const { return *_menuItems[_currentIndex]; }
  bool canSetOut() const { return !current().isLocked() && current().isRelicRequirementMet(); }
  void showCurrent() const;
  void reportCurrent() const;

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  std::vector<engine::Ref<UIEncoreMenuItem>> _menuItems;               // by rank
  std::vector<engine::Ref<UICharacterSelectOption>> _charHeroVisuals;  // by E_Hero
  engine::Ref<engine::TextRenderer> _rankNameSTM;
  engine::Ref<engine::TextRenderer> _rulesDescriptionSTM;
  engine::Ref<engine::TextRenderer> _unlockRequirementsDescriptionSTM;
  engine::Ref<engine::TextRenderer> _enemyDifficultySTM;
  engine::Ref<engine::TextRenderer> _scarabMultiplierSTM;
  engine::Ref<engine::TextRenderer> _topScoreSTM;
  engine::Ref<UIStartRunButton> _startButton;
  const engine::SoundClip* _startRunCelebrationAudio = nullptr;
  const engine::SoundClip* _browseClip = nullptr;
  engine::HeldStick _stick;

  // Running
  E_Hero _heroType = E_Hero::EH_Warrior;
  int _currentIndex = -1;  // none
  int _heldDirection = 0;
  bool _isVisible = false;
  bool _isSelectionComplete = false;
  Subscriptions _events;
};

}  // namespace N_game
