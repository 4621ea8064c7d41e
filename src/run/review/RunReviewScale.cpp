#include "run/review/RunReviewScale.h"

#include "engine/animation/Animator.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/TextRenderer.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<RunReviewScale> registered{"RunReviewScale"};

}  // namespace

void RunReviewScale::describe(engine::Describe<RunReviewScale>& type) {
  type.base<engine::Component>()
      .required("scoreText", &RunReviewScale::_scoreText)
      .required("goalObjects", &RunReviewScale::_goalObjects)
      .required("goldPiles", &RunReviewScale::_goldPiles)
      .field("dingSounds", &RunReviewScale::_dingSounds);
}

void RunReviewScale::initializeScale(int scoreIndex) {
  _goalIndex = _pileIndex = static_cast<std::size_t>(scoreIndex);
  for (std::size_t i = 0; i < _goalIndex; ++i) {
    if (i < _goalObjects.size()) _goalObjects[i]->setTrigger("LightOn");
    if (i < _goldPiles.size()) _goldPiles[i]->setTrigger("Grow");
  }
}

void RunReviewScale::triggerNextGoal() {
  if (_goalIndex >= _goalObjects.size()) return;
  _goalObjects[_goalIndex++]->setTrigger("LightOn");
  AudioMan* audio = AudioMan::singleton();
  if (audio && _soundIndex < _dingSounds.size()) audio->playInFront(_dingSounds[_soundIndex]);
  ++_soundIndex;
}

void RunReviewScale::triggerNextPile() {
  if (_pileIndex >= _goalIndex || _pileIndex >= _goldPiles.size()) return;
  _goldPiles[_pileIndex++]->setTrigger("Grow");
}

void RunReviewScale::setScoreText(int score) {
  _scoreText->setText("<c=gold-victory>" + std::to_string(score) + "</c>");
}

}  // namespace N_game
