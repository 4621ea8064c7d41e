#pragma once

#include "app/events/Subscriptions.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

class UnlockableRewardListDefinition;
struct UnlockPromptRequestedData;

// How far the slot's best run has come on the way to the relics that gold earns. When the menu
// opens, it tells of all that the player has unlocked since, one after the other.
class UIRunTypeMenuTopScoreUnlockHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRunTypeMenuTopScoreUnlockHelper>&);

  void initializeScoreBar();
  void checkForNextUnlock();

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onUnlockPromptClosed() { checkForNextUnlock(); }
  void readTopScore();
  void updateFill() const;
  bool askForNewMode() const;

  // Authored
  engine::Ref<engine::TextRenderer> _valueLabel;
  engine::Ref<engine::SceneObject> _fill;  // its width is that of the bar
  const UnlockableRewardListDefinition* _unlocks = nullptr;
  std::vector<engine::Ref<engine::SceneObject>> _unlockStickers;  // in the order of the rewards
  std::vector<engine::Ref<engine::TextRenderer>> _unlockScores;   // that they take

  // Running
  float _currentValue = 0;
  float _maxValue = 0;
  Subscriptions _events;
};

}  // namespace N_game
