#pragma once

#include "engine/ui/Button.h"

namespace N_game {

// A button on the board's screen. While the pointer is over it, the launcher does not launch.
class ButtonClickGuard final : public engine::Button {
 public:
  static void describe(engine::Describe<ButtonClickGuard>&);

 protected:
  void onPointerEnter(const engine::PointerEvent& event) override;
  void onPointerLeave(const engine::PointerEvent& event) override;
};

}  // namespace N_game
