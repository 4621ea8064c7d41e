#pragma once

#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

// A challenge's line in the list. It is ticked or crossed when the challenge has ended.
class UIChallengeElement final : public engine::Component {
 public:
  static void describe(engine::Describe<UIChallengeElement>&);

  bool isInitialized() const { return !_label->text().empty(); }
  void setLabel(const std::string& label);
  bool hasNews() const { return _news > 0; }  // of the last moments
  bool isKnown() const { return _news < -secondsToRead; }
  void fold(bool isFolded);  // until only its sign is left
  void check(bool succeeded);
  void resetCheckedStatus();

  void setReadDelay(float delay);  // seconds a letter; 0 shows all at once
  bool isReading() const { return _label->isReading(); }
  void skipReading() { _label->finishReading(); }

 protected:
  void onFrame(float time) override { _news -= time; }

 private:
  engine::Ref<engine::Animator> _animator;  // takes "ListItemChecked" and "ListItemFailed"
  engine::Ref<engine::TextRenderer> _label;
  engine::Ref<engine::SpriteRenderer> _paper;
  engine::Ref<engine::SceneObject> _sign;  // in place of the words

  static constexpr float secondsToRead = 5;

  float _news = 0;  // seconds for which it is still new
  bool _isFolded = false;
  engine::Vec2 _wholeSize{0};
};

}  // namespace N_game
