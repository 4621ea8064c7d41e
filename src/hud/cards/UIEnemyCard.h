#pragma once

#include "engine/animation/Animator.h"

namespace N_game {

// How much of itself the card of a kind of monsters shows.
class UIEnemyCard final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyCard>&);

  void take(const char* form) const { _form->play(form); }
  float peep() const { return _peep; }

 private:
  engine::Ref<engine::Animator> _form;  // its states are the forms that a shelf knows
  float _peep = 0;                      // 1 when somebody of the kind was just hurt: for clips
};

}  // namespace N_game
