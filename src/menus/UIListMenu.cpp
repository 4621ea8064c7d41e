#include "menus/UIListMenu.h"

#include "app/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "menus/UIListMenuEntry.h"

namespace N_game {
namespace {

const engine::Registered<UIListMenu> registered{"UIListMenu"};

}  // namespace

void UIListMenu::describe(engine::Describe<UIListMenu>& type) {
  using Self = UIListMenu;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("selection", &Self::_selection)
      .field("menuEntries", &Self::_menuEntries)
      .field("startingYOffset", &Self::_startingYOffset)
      .field("yOffsetIncrement", &Self::_yOffsetIncrement)
      .field("actionSet", &Self::_actionSet)
      .field("optionalOnCompleteEvent", &Self::_optionalOnCompleteEvent)
      .field("onOpened", &Self::_onOpened)
      .field("onClosed", &Self::_onClosed)
      .method("openMenu", &Self::openMenu)
      .method("closeMenu", &Self::closeMenu);
}

void UIListMenu::onCreated() {
  _panel->enterCompletedListeners().add(
      engine::Delegate<>::to<&UIListMenu::onOpenMenuComplete>(this));
  _panel->exitCompletedListeners().add(
      engine::Delegate<>::to<&UIListMenu::onCloseMenuComplete>(this));
  initializeMenu();
  setChoosable(false);
}

void UIListMenu::initializeMenu() {
  _menuEntriesActive.clear();
  float y = _startingYOffset;
  for (const auto& entry : _menuEntries) {
    entry->object().setActive(!entry->ShouldIgnore());
    if (!entry->object().isActive()) continue;
    entry->object().setPosition({entry->object().position().x, y, 0});
    y += _yOffsetIncrement;
    _menuEntriesActive.push_back(entry);
  }
}

void UIListMenu::setChoosable(bool isChoosable) {
  for (auto* widget : _selection->object().getAllInChildren<engine::Widget>(true)) {
    widget->setEnabled(isChoosable);
  }
  _selection->setEnabled(isChoosable);
}

void UIListMenu::openMenu() {
  if (_menuOpen) return;
  initializeMenu();
  _panel->enter();
}

void UIListMenu::onOpenMenuComplete() {
  _menuOpen = true;
  setChoosable(true);
  if (!_actionSet.empty()) Control::pushActionSet(_actionSet);
  const bool isTouched = Control::getLastActiveDevice() == E_Device::Touch;
  if (!_selection->selected() && !isTouched) setIndexOfCurrentEntry(0);
  _onOpened();
  UIEventDispatcher::fireEvent(_optionalOnCompleteEvent);
}

void UIListMenu::setIndexOfCurrentEntry(int index) {
  if (index < 0 || index >= static_cast<int>(_menuEntriesActive.size())) return;
  _selection->select(_menuEntriesActive[index]->object().get<engine::Widget>());
}

void UIListMenu::closeMenu() {
  if (!_menuOpen) return;
  _menuOpen = false;
  setChoosable(false);
  if (!_actionSet.empty()) Control::popActionSet();
  _panel->exit();
}

void UIListMenu::onCloseMenuComplete() { _onClosed(); }

}  // namespace N_game
