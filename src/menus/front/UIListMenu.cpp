#include "menus/front/UIListMenu.h"

#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "engine/objects/Engine.h"
#include "engine/ui/Pointers.h"
#include "menus/front/UIListMenuEntry.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

const engine::Registered<UIListMenu> registered{"UIListMenu"};

constexpr const char* simPauseID = "PauseMenu";

bool isPointedAt() {
  return engine::current().part<engine::Pointers>().isShown() ||
         Control::getLastActiveDevice() == E_Device::Touch;
}

}  // namespace

void UIListMenu::describe(engine::Describe<UIListMenu>& type) {
  using Self = UIListMenu;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("selection", &Self::_selection)
      .field("menuEntries", &Self::_menuEntries)
      .field("clickAwayArea", &Self::_clickAwayArea)
      .field("startingYOffset", &Self::_startingYOffset)
      .field("yOffsetIncrement", &Self::_yOffsetIncrement)
      .field("halfOffset", &Self::_halfOffset)
      .field("halfYOffsetIncrement", &Self::_halfYOffsetIncrement)
      .field("actionSet", &Self::_actionSet)
      .field("shouldPauseSim", &Self::_shouldPauseSim)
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
  setClickAwayAreaActive(false);
}

void UIListMenu::onEnabled() {
  _events.join<&UIListMenu::onCovered>(E_UIEvent::SettingsMenuOpen, this);
  _events.join<&UIListMenu::onUncovered>(E_UIEvent::SettingsMenuCloseRequested, this);
  _events.join<&UIListMenu::onCovered>(E_UIEvent::SaveSlotMenuOpened, this);
  _events.join<&UIListMenu::onUncovered>(E_UIEvent::SaveSlotMenuClosed, this);
  _events.join<&UIListMenu::onCovered>(E_UIEvent::TitleLeaderboardRequested, this);
  _events.join<&UIListMenu::onUncovered>(E_UIEvent::CloseTitleLeaderboardRequested, this);
}

void UIListMenu::onCovered() {
  if (!_menuOpen) return;
  _isJustHiding = true;
  _coveredChoice = _selection->selected();
  closeMenu();
}

void UIListMenu::onUncovered() {
  if (_isJustHiding) openMenu();
}

void UIListMenu::initializeMenu() {
  _menuEntriesActive.clear();
  for (const auto& entry : _menuEntries) {
    entry->object().setActive(!entry->ShouldIgnore());
    if (entry->object().isActive()) _menuEntriesActive.push_back(entry);
  }
  layOut();
}

// A column; small ones stand two in a row.
void UIListMenu::layOut() {
  const auto isHalf = [this](std::size_t i) {
    return i < _menuEntriesActive.size() && _menuEntriesActive[i]->isHalf();
  };
  float y = _startingYOffset;
  for (std::size_t i = 0; i < _menuEntriesActive.size(); ++i) {
    engine::SceneObject& object = _menuEntriesActive[i]->object();
    if (!isHalf(i)) {
      object.setPosition({object.position().x, y, 0});
      y += _yOffsetIncrement;
      continue;
    }
    // One that is left over below a pair keeps to its column: straight below the large ones it
    // would be stepped to before the pair.
    const bool isInColumns = isHalf(i + 1) || (i > 0 && isHalf(i - 1));
    const float x = isInColumns ? _halfOffset : 0;
    object.setPosition({-x, y, 0});
    if (isHalf(i + 1)) _menuEntriesActive[++i]->object().setPosition({x, y, 0});
    y += _halfYOffsetIncrement;
  }
}

void UIListMenu::setChoosable(bool isChoosable) {
  for (auto* widget : _selection->object().getAllInChildren<engine::Widget>(true)) {
    widget->setEnabled(isChoosable);
  }
  _selection->setEnabled(isChoosable);
}

void UIListMenu::setClickAwayAreaActive(bool isActive) {
  if (_clickAwayArea) _clickAwayArea->setActive(isActive);
}

void UIListMenu::openMenu() {
  if (_menuOpen || std::exchange(_isEntering, true)) return;
  initializeMenu();
  setClickAwayAreaActive(true);
  _panel->enter();
  if (!_shouldPauseSim || _isJustHiding) return;
  SimulationTime::addTimeScaleModifier(simPauseID, 0);
  UIEventDispatcher::fireEvent(E_UIEvent::PauseMenuOpened, true);
}

void UIListMenu::onOpenMenuComplete() {
  _isEntering = false;
  _menuOpen = true;
  setChoosable(true);
  const bool isBack = std::exchange(_isJustHiding, false);
  if (!_actionSet.empty() && !isBack) Control::pushActionSet(_actionSet);
  if (isBack && !isPointedAt()) _selection->select(_coveredChoice.get());
  if (!_selection->selected() && !isPointedAt()) setIndexOfCurrentEntry(0);
  _onOpened();
  UIEventDispatcher::fireEvent(_optionalOnCompleteEvent);
}

void UIListMenu::setIndexOfCurrentEntry(int index) {
  if (index < 0 || index >= static_cast<int>(_menuEntriesActive.size())) return;
  _selection->select(_menuEntriesActive[index]->object().get<engine::Widget>());
}

void UIListMenu::choose(const engine::SceneObject& widget) {
  if (!isPointedAt()) _selection->select(widget.get<engine::Widget>());
}

void UIListMenu::closeMenu() {
  if (!_menuOpen) return;
  _menuOpen = false;
  setChoosable(false);
  setClickAwayAreaActive(false);
  if (!_actionSet.empty() && !_isJustHiding) Control::removeActionSet(_actionSet);
  _panel->exit();
}

void UIListMenu::onCloseMenuComplete() {
  if (_isJustHiding) return;
  if (_shouldPauseSim) {
    SimulationTime::removeTimeScaleModifier(simPauseID);
    UIEventDispatcher::fireEvent(E_UIEvent::PauseMenuClosed);
  }
  _onClosed();
}

}  // namespace N_game
