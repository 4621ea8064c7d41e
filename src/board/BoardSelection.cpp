#include "app/input/Control.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/ui/WidgetSelection.h"

namespace N_game {
namespace {

// Lets the player's hands on the board choose: who aims steps, who launches presses.
class BoardSelection final : public engine::WidgetSelection {
 public:
  static void describe(engine::Describe<BoardSelection>& type) {
    type.base<engine::WidgetSelection>();
  }

 protected:
  Hands readHands() const override {
    return {.push = Control::get2DAction("Aim") + Control::get2DAction("PreciseAim"),
            .confirms = isConfirmed()};
  }

 private:
  // The mouse and the fingers launch as well, but they press what they are on by themselves. Enter
  // means something else on a board, and is what a hand that comes from the menus presses.
  static bool isConfirmed() {
    const engine::InputSource& input = engine::services().input;
    if (input.wasPressed(engine::MouseButton::Left) || !input.touches().empty()) return false;
    return Control::getActionStarted("Launch") || Control::getActionStarted("TallySpeedUp");
  }
};
const engine::Registered<BoardSelection> registered{"BoardSelection"};

}  // namespace
}  // namespace N_game
