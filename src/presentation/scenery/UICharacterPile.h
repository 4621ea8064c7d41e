#pragma once

#include "engine/data/Curve.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// A heap of puppets that rises into the picture, the higher the further somebody has come.
class UICharacterPile final : public engine::Component {
 public:
  static void describe(engine::Describe<UICharacterPile>&);

  void startPileRiser(float ratio);  // 0 to 1
  void debugRise() { startPileRiser(_debugRatio); }

 protected:
  void onCreated() override { _startHeight = object().worldPosition().y; }
  void onFrame(float time) override;

 private:
  static constexpr float MAX_PILE_HEIGHT = 0;
  static constexpr float MIN_PILE_HEIGHT = -80;

  // Authored
  engine::KeyedCurve _pileRiseCurve;  // the part of the way by seconds
  float _debugRatio = 1;

  // Running
  float _startHeight = 0;
  float _targetHeight = 0;
  float _currentTime = 0;
  bool _isRising = false;
};

}  // namespace N_game
