#pragma once

#include "engine/ui/Button.h"

namespace engine {

// A button with two arrows beside a value: left and right step through what there is to choose. The
// value itself belongs to whoever hears of the steps.
class Stepper final : public Button {
 public:
  static void describe(Describe<Stepper>&);

  bool isTurnable() const override { return true; }
  void turn(int steps) override;

 protected:
  void onPointerClick(const PointerEvent& event) override;

 private:
  float _left = 0, _right = 40;  // from the middle of one arrow to that of the other
  Calls<int> _onTurn;            // -1 or 1
};

}  // namespace engine
