#pragma once

#include "engine/ui/Widget.h"

namespace engine {

class Button : public Widget {
 public:
  static void describe(Describe<Button>&);

  // As the player does it: nothing happens while the button is disabled or not interactable.
  void press();
  void confirm() override { press(); }

 protected:
  void onPointerClick(const PointerEvent&) override { press(); }

 private:
  Calls<> _onPress;
};

}  // namespace engine
