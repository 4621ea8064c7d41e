#pragma once

#include "engine/data/Curve.h"
#include "run/review/RunReviewPanel.h"

namespace N_application {
class StatefulRandom;
}

namespace N_game {

// The wheel of fortune of the run's review, or of the woes before a world. It turns at full speed,
// slows down, and settles until its pointer hangs still; what the panel below that shows is the
// result. The same run and world turn it the same way.
class RunReviewWheel final : public engine::Component {
 public:
  static void describe(engine::Describe<RunReviewWheel>&);

  static float hurry();  // 2 for players who like their counts fast

  void initialize();
  void resetSpin();
  void spinUpdate();                     // each frame until it is complete
  void panelUpdate(float timeScaledDt);  // what was knocked off its panels falls
  void upgradePanel();
  bool isSpinComplete() const { return _spinComplete; }
  bool canSkip() const { return _spinSlowDownTimer < _spinSlowDownTime / 2; }
  void completeSpinImmediate();
  int getFinalPanelQuality() const;
  const std::vector<engine::Ref<RunReviewPanel>>& panels() const { return _panels; }
  RunReviewPanel& panelBelowPointer() const { return *_panels[panelAt(angle())]; }
  float degreesLeft() const;                // until it stands, once it slows down
  std::vector<int> setProfileData() const;  // the qualities of its panels, for the profile to keep

 private:
  // For one kind of woe: which panels become harmless for those that the hero has already, in order
  struct WoePanelPopCheckOrderCategory {
    static void describe(engine::Describe<WoePanelPopCheckOrderCategory>&);
    std::vector<int> categoryPanelIndices;
  };

  void check(const engine::Value& where) const;
  void initializeWoes();
  void initializeReview();
  void chooseSpeeds();
  void rotateWheel();
  void wiggle();
  float wigglerAngleAt(float wheelAngle) const;
  std::optional<float> restOf(float finalAngle) const;  // where it settles; none: never
  int panelAt(float wheelAngle) const;
  float panelAngleIncriment() const;
  float angle() const;         // 0 to 360
  float wigglerAngle() const;  // likewise

  // Authored
  float _spinMaxSpeed = 360;  // degrees a second
  float _spinTime = 2;        // seconds
  float _spinTimerVariance = 0;
  float _spinSlowDownTime = 2;
  float _settleSpeed = 10;
  float _angleOffset = 0;  // to the middle of the first panel
  std::vector<engine::Ref<RunReviewPanel>> _panels;
  engine::Ref<engine::SceneObject> _wiggler;  // the pointer, that each panel's edge pushes aside
  float _wigglerStartRotationTriggerAngle = 0;
  float _wigglerEndRotationTriggerAngle = 0;
  engine::KeyedCurve _wigglerRotationLerpCurve;
  const engine::SoundClip* _rotateTickSound = nullptr;
  bool _isWheelOfWoes = false;
  std::vector<int> _woesStartingCategories;
  std::vector<WoePanelPopCheckOrderCategory> _woesPanelPopCheckOrder;

  // Running
  float _spinTimeTarget = 0, _spinTimer = 0, _spinSlowDownTimer = 0;
  float _spinAudioAngleCounter = 0;
  bool _slowDownMode = false;
  float _spinSpeed = 0, _spinMaxSpeedInternal = 0;
  float _finalAngle = 0;
  bool _spinning = false, _settling = false, _spinComplete = false;
  std::vector<int> _validPanelIndicesForUpgrade;
  std::vector<int> _validPanelindicesForUpgradeFirstPriority;  // those that nothing lies in yet
  std::shared_ptr<N_application::StatefulRandom> _rng;
};

}  // namespace N_game
