#include "engine/ui/Button.h"

namespace engine {

static const Registered<Button> registered{"Button"};

void Button::describe(Describe<Button>& type) {
  type.base<Widget>().field("onPress", &Button::_onPress).method("press", &Button::press);
}

void Button::press() {
  if (!canBeChosen()) return;
  showPressed();
  _onPress();
}

}  // namespace engine
