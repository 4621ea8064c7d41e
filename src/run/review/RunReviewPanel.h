#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {
class AnimationPlayer;
class SoundClip;
}  // namespace engine

namespace N_game {

// A field of the wheel: a stack of papers. Each upgrade knocks the top one off, and what lies below
// is better, or worse, as the wheel has it.
class RunReviewPanel final : public engine::Component {
 public:
  static void describe(engine::Describe<RunReviewPanel>&);

  void upgradePanel();
  void updateGravity(float timeScaledDt);  // lets what was knocked off fall
  int getCurrentQuality() const { return _qualityIndex; }
  void initializeQuality(int quality);

  void present(int order);  // lets what is painted on it leap out, in this drawing order

  void setPointedAt(bool isPointedAt) { _isPointedAt = isPointedAt; }  // by the player
  bool isPointedAt() const { return _isPointedAt; }

 private:
  void check(const engine::Value& where) const;
  struct Fall {
    engine::Ref<engine::SceneObject> tier;
    engine::Vec2 speed{0};  // units a second
    float spin = 0;         // degrees a second
  };

  // Authored
  float _impulseAmountHorizontal = 3;  // for each unit that the paper lies aside
  float _impulseHorizontalVariance = 0;
  float _impulseAmountVertical = 40;
  float _impulseVerticalVariance = 0;
  float _torqueAmountMax = 200;
  float _gravity = 120;
  std::vector<engine::Ref<engine::SceneObject>> _panelTiers;  // the top one first
  std::vector<engine::Ref<engine::AnimationPlayer>> _things;  // painted on them, by quality
  std::vector<const engine::SoundClip*> _upgradeSoundClips;

  // Running
  int _qualityIndex = 0;  // so many are gone
  std::vector<Fall> _falling;
  bool _isPointedAt = false;
};

}  // namespace N_game
