#include "app/input/ButtonClickGuard.h"

#include "app/events/UIEventDispatcher.h"

namespace N_game {

void ButtonClickGuard::describe(engine::Describe<ButtonClickGuard>& type) { type.base<Button>(); }
static const engine::Registered<ButtonClickGuard> registered{"ButtonClickGuard"};

void ButtonClickGuard::onPointerEnter(const engine::PointerEvent& event) {
  Button::onPointerEnter(event);
  UIEventDispatcher::fireEvent(E_UIEvent::GameScreenButtonHightlighted);
}

void ButtonClickGuard::onPointerLeave(const engine::PointerEvent& event) {
  Button::onPointerLeave(event);
  UIEventDispatcher::fireEvent(E_UIEvent::GameScreenButtonNotHightlighted);
}

}  // namespace N_game
