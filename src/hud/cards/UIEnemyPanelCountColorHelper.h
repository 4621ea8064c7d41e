#pragma once

#include "engine/text/TextRenderer.h"

namespace N_game {

// Colours the number of a kind's monsters when one of them dies, and for good with the last one.
class UIEnemyPanelCountColorHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyPanelCountColorHelper>&);

  void triggerDeathPresentation();
  void triggerLastDeath();
  void triggerBackToLife() { _returnToBaseTimer = 0; }

 protected:
  void onFrame(float time) override;

 private:
  static constexpr float longAgo = 10;  // seconds: no change of colour is under way

  // Authored
  engine::Ref<engine::TextRenderer> _textMesh;
  engine::Color _fullDeathColor;
  float _timeAtFullDeathColor = 0;  // seconds
  engine::Color _baseColor;
  float _timeReturningToBaseColor = 0;

  // Running, both in seconds
  float _fullDeathTimer = longAgo;
  float _returnToBaseTimer = longAgo;
};

}  // namespace N_game
