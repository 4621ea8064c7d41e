#include "menus/runsetup/UIStartRunButton.h"

#include "app/input/Control.h"

namespace N_game {
namespace {

const engine::Registered<UIStartRunButton> registered{"UIStartRunButton"};

}  // namespace

void UIStartRunButton::describe(engine::Describe<UIStartRunButton>& type) {
  type.base<engine::Component>()
      .required("button", &UIStartRunButton::_button)
      .required("text", &UIStartRunButton::_text);
}

void UIStartRunButton::onEnabled() {
  Control::addActiveDeviceChangedListener(
      engine::Delegate<>::to<&UIStartRunButton::refreshText>(this));
  refreshText();
}

void UIStartRunButton::onDisabled() {
  Control::removeActiveDeviceChangedListener(
      engine::Delegate<>::to<&UIStartRunButton::refreshText>(this));
}

void UIStartRunButton::onFrame(float) { _button->setSelected(!Control::isPointing()); }

void UIStartRunButton::setUnlocked(bool isUnlocked) {
  _isUnlocked = isUnlocked;
  _button->setInteractable(isUnlocked);
  refreshText();
}

void UIStartRunButton::refreshText() {
  const bool hasPad = Control::getLastActiveDevice() == E_Device::Controller;
  _text->setStringId(!_isUnlocked ? "s_relics_screen_locked"
                     : hasPad     ? "s_character_select_startrun_controller"
                                  : "s_character_select_startrun");
}

}  // namespace N_game
