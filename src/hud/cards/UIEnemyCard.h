#pragma once

#include "engine/animation/Animator.h"

namespace N_game {

// How much of itself the card of a kind of monsters shows.
class UIEnemyCard final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyCard>&);

  void take(const char* form) const { _form->play(form); }
  float peep() const { return _peep; }
  bool tells() const { return _tells > 0; }

 private:
  engine::Ref<engine::Animator> _form;  // its states are the forms that a shelf knows
  // For clips
  float _peep = 0;   // 1 when somebody of the kind was just hurt
  float _tells = 0;  // 1 while it says by itself what the kind does
};

}  // namespace N_game
