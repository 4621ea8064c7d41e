#include "app/input/Control.h"
#include "engine/ui/WidgetSelection.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

// Lets the player's named actions choose among the widgets of a menu.
class MenuSelection final : public engine::WidgetSelection {
 public:
  static void describe(engine::Describe<MenuSelection>& type) {
    type.base<engine::WidgetSelection>()
        .field("navigate", &MenuSelection::_navigate)
        .field("confirm", &MenuSelection::_confirm)
        .field("cancel", &MenuSelection::_cancel);
  }

 protected:
  Hands readHands() const override {
    return {.push = Control::get2DAction(_navigate),
            .confirms = Control::getActionStarted(_confirm),
            .cancels = Control::getActionStarted(_cancel)};
  }
  void cancel() override {
    AudioMan::playBackClip();
    engine::WidgetSelection::cancel();
  }

 private:
  std::string _navigate = "MenuNavigate";
  std::string _confirm = "MenuConfirm";
  std::string _cancel = "MenuCancel";
};
const engine::Registered<MenuSelection> registered{"MenuSelection"};

}  // namespace
}  // namespace N_game
