#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
class SoundClip;
class TextRenderer;
}  // namespace engine

namespace N_game {

// What the house thinks of the run's gold: a lamp and a heap of coins for each step of the scale.
class RunReviewScale final : public engine::Component {
 public:
  static void describe(engine::Describe<RunReviewScale>&);

  void initializeScale(int scoreIndex);  // so many steps were taken before
  void triggerNextGoal();
  void triggerNextPile();
  void setScoreText(int score);

 private:
  // Authored
  engine::Ref<engine::TextRenderer> _scoreText;
  std::vector<const engine::SoundClip*> _dingSounds;
  std::vector<engine::Ref<engine::Animator>> _goalObjects;
  std::vector<engine::Ref<engine::Animator>> _goldPiles;

  // Running
  std::size_t _goalIndex = 0;
  std::size_t _pileIndex = 0;
  std::size_t _soundIndex = 0;
};

}  // namespace N_game
