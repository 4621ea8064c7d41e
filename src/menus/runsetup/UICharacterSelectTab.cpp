#include "menus/runsetup/UICharacterSelectTab.h"

#include "app/events/E_UIEvent.h"

namespace N_game {
namespace {

const engine::Registered<UICharacterSelectTab> registered{"UICharacterSelectTab"};

}  // namespace

void UICharacterSelectTab::describe(engine::Describe<UICharacterSelectTab>& type) {
  using Self = UICharacterSelectTab;
  type.base<engine::Component>()
      .required("animator", &Self::_animator)
      .field("image", &Self::_image)
      .method("setHighlight", &Self::setHighlight);
}

void UICharacterSelectTab::onEnabled() {
  using Self = UICharacterSelectTab;
  _events.join<&Self::onMenuOpened>(E_UIEvent::RelicMenuOpened, this);
  _events.join<&Self::onMenuClosed>(E_UIEvent::RelicMenuClosed, this);
}

void UICharacterSelectTab::setSelection(bool isSelected) {
  _currentlySelected = isSelected;
  _animator->play(isSelected ? "character-tab-selected" : "character-tab-unselected");
}

void UICharacterSelectTab::setHighlight(bool isHighlighted) {
  if (_currentlySelected) return;
  _animator->play(isHighlighted ? "character-tab-hover" : "character-tab-unselected");
}

}  // namespace N_game
