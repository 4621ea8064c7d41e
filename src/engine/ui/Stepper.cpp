#include "engine/ui/Stepper.h"

namespace engine {
namespace {

const Registered<Stepper> registered{"Stepper"};

constexpr float besideArrow = 5;  // units

}  // namespace

void Stepper::describe(Describe<Stepper>& type) {
  type.base<Button>()
      .field("left", &Stepper::_left)
      .field("right", &Stepper::_right)
      .field("onTurn", &Stepper::_onTurn);
}

void Stepper::turn(int steps) {
  if (canBeChosen()) _onTurn(steps);
}

// A thumb need not hit the arrow: half of the value counts as well.
void Stepper::onPointerClick(const PointerEvent& event) {
  const float x = placeOf(event).x;
  if (x < _left - besideArrow) return;
  turn(x < (_left + _right) / 2 ? -1 : 1);
}

}  // namespace engine
