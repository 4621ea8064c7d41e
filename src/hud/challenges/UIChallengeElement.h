#pragma once

#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

// A challenge's line in the list. It is ticked or crossed when the challenge has ended.
class UIChallengeElement final : public engine::Component {
 public:
  static void describe(engine::Describe<UIChallengeElement>&);

  bool isInitialized() const { return !_label->text().empty(); }
  void setLabel(const std::string& label);
  void check(bool succeeded);
  void resetCheckedStatus();

  void setReadDelay(float delay);  // seconds a letter; 0 shows all at once
  bool isReading() const { return _label->isReading(); }
  void skipReading() { _label->finishReading(); }

 private:
  engine::Ref<engine::Animator> _animator;  // takes "ListItemChecked" and "ListItemFailed"
  engine::Ref<engine::TextRenderer> _label;
};

}  // namespace N_game
