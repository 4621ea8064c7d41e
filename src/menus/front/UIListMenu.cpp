#include "menus/front/UIListMenu.h"

#include "app/events/E_GameEvent.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "menus/front/UIListMenuEntry.h"
#include "physics/world/SimulationTime.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<UIListMenu> registered{"UIListMenu"};

constexpr const char* simPauseID = "PauseMenu";

// Menus that take the place of a list, each with what brings it back.
using Event = Subscriptions::Event;
using UI = E_UIEvent;
const std::pair<Event, Event> covers[] = {
    {UI::MapMenuOpened, E_GameEvent::EGE_MapMenuCloseRequested},
    {UI::SettingsMenuOpen, UI::SettingsMenuCloseRequested},
    {UI::EquipmentMenuOpened, UI::EquipmentMenuCloseRequested},
    {UI::SaveReconciliationPromptOpened, UI::SaveReconciliationPromptClosed},
    {UI::TitleLeaderboardRequested, UI::CloseTitleLeaderboardRequested},
    {UI::SaveSlotMenuOpened, UI::SaveSlotMenuClosed},
    {UI::CommunityMenuOpened, UI::CommunityMenuClosed},
    {UI::NewRunPromptOpenedRequested, UI::NewRunPromptCanceled},
    {UI::ModifierMenuOpenRequested, UI::ModifierMenuClosed}};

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
      .field("isCentered", &Self::_isCentered)
      .field("halvesInRow", &Self::_halvesInRow)
      .field("halvesAt", &Self::_halvesAt)
      .field("halfOffset", &Self::_halfOffset)
      .field("halfYOffsetIncrement", &Self::_halfYOffsetIncrement)
      .field("actionSet", &Self::_actionSet)
      .field("isPrompt", &Self::_isPrompt)
      .field("shouldPauseSim", &Self::_shouldPauseSim)
      .field("isNews", &Self::_isNews)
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
  using Self = UIListMenu;
  _events.join<&Self::onProfileSlotChanged>(E_GameEvent::EGE_ProfileSlotChanged, this);
  _events.join<&Self::initializeMenu>(E_GameEvent::EGE_SaveReconciledFromCloud, this);
  ConsoleHelper::GameLoaded.add(
      engine::Delegate<const SlotEventArgs&>::to<&Self::onGameLoaded>(this));
  if (_isPrompt) return;
  for (const auto& [opened, closed] : covers) {
    _events.join<&Self::onMenuOpened>(opened, this);
    _events.join<&Self::onMenuClosed>(closed, this);
  }
  _events.join<&Self::onDialogStarted>(E_GameEvent::EGE_DialogSequenceStarted, this);
  _events.join<&Self::onDialogComplete>(E_GameEvent::EGE_DialogSequenceComplete, this);
}

void UIListMenu::onDisabled() {
  ConsoleHelper::GameLoaded.remove(
      engine::Delegate<const SlotEventArgs&>::to<&UIListMenu::onGameLoaded>(this));
  _events.leave();
}

void UIListMenu::onMenuOpened() {
  _blocked = true;
  if (_menuOpen) hide();
}

void UIListMenu::hide() {
  _isJustHiding = true;
  _coveredChoice = _selection->selected();
  closeMenu();
  UIEventDispatcher::fireEvent(E_UIEvent::AppleGKAccessPointHideRequested);
}

// One that is still on its way out opens again once it is out. A panel that turned round before its
// first step would never tell that it has come.
void UIListMenu::onMenuClosed() {
  _blocked = false;
  if (!_isJustHiding || _isLeaving) return;
  openMenu();
  UIEventDispatcher::fireEvent(E_UIEvent::AppleGKAccessPointDisplayRequested);
}

// The player has to be able to click the dialog, from which this area would keep the pointer.
void UIListMenu::onDialogStarted() {
  if (_menuOpen) setClickAwayAreaActive(false);
}

void UIListMenu::onDialogComplete() {
  if (_menuOpen) setClickAwayAreaActive(true);
}

void UIListMenu::initializeMenu() {
  _menuEntriesActive.clear();
  for (const auto& entry : _menuEntries) {
    entry->object().setActive(!entry->ShouldIgnore());
    if (entry->object().isActive()) _menuEntriesActive.push_back(entry);
  }
  layOut();
}

// A column; small ones stand side by side, below it or at a place of their own.
void UIListMenu::layOut() {
  const auto isHalf = [this](std::size_t i) {
    return i < _menuEntriesActive.size() && _menuEntriesActive[i]->isHalf();
  };
  float y = top();
  bool isAmongHalves = false;
  std::vector<engine::Widget*> above;
  for (std::size_t i = 0; i < _menuEntriesActive.size();) {
    std::vector<engine::Widget*> row;
    if (!isHalf(i)) {
      row.push_back(place(i++, std::nullopt, y));
      if (_yOffsetIncrement != 0) standAlone(*row.front());
      y += _yOffsetIncrement;
    } else {
      if (!std::exchange(isAmongHalves, true) && _halvesAt.y != 0) y = _halvesAt.y;
      int count = 1;
      while (count < _halvesInRow && isHalf(i + count)) ++count;
      for (int k = 0; k < count; ++k) {
        const float aside = static_cast<float>(2 * k - count + 1) * _halfOffset;
        row.push_back(place(i++, _halvesAt.x + aside, y));
      }
      link(above, row);
      y += _halfYOffsetIncrement;
    }
    above = std::move(row);
  }
}

float UIListMenu::top() const {
  if (!_isCentered) return _startingYOffset;
  const auto large =
      std::ranges::count_if(_menuEntriesActive, [](const auto& entry) { return !entry->isHalf(); });
  return _startingYOffset - _yOffsetIncrement * static_cast<float>(large - 1) / 2;
}

engine::Widget* UIListMenu::place(std::size_t index, std::optional<float> x, float y) const {
  engine::SceneObject& object = _menuEntriesActive[index]->object();
  object.setPosition({x.value_or(object.position().x), y, 0});
  return object.get<engine::Widget>();
}

// Left and right stay on a large entry, rather than lead down to the small ones.
void UIListMenu::standAlone(engine::Widget& large) {
  large.setNeighbour(engine::Direction::Left, &large);
  large.setNeighbour(engine::Direction::Right, &large);
}

// A step up or down leads to the next row, whatever is nearer.
void UIListMenu::link(const std::vector<engine::Widget*>& above,
                      const std::vector<engine::Widget*>& below) {
  if (above.empty()) return;
  for (std::size_t i = 0; i < above.size(); ++i) {
    above[i]->setNeighbour(engine::Direction::Down, below[std::min(i, below.size() - 1)]);
  }
  for (std::size_t i = 0; i < below.size(); ++i) {
    below[i]->setNeighbour(engine::Direction::Up, above[std::min(i, above.size() - 1)]);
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
  if (_menuOpen || _blocked || _profileSlotChanged || std::exchange(_isEntering, true)) return;
  if (_isLeaving) onLeft();  // now, since later it would close what opens here
  initializeMenu();
  setClickAwayAreaActive(true);
  _panel->enter();
  if (!_shouldPauseSim || _isJustHiding) return;
  SimulationTime::addTimeScaleModifier(simPauseID, 0);
  _entry.open(Menu::Pause);
  UIEventDispatcher::fireEvent(E_UIEvent::PauseMenuOpened, true);
}

void UIListMenu::onOpenMenuComplete() {
  _isEntering = false;
  _menuOpen = true;
  setChoosable(true);
  const bool isBack = std::exchange(_isJustHiding, false);
  if (!_actionSet.empty() && !isBack) Control::pushActionSet(_actionSet);
  if (isBack && !Control::isPointing()) _selection->select(_coveredChoice.get());
  if (!_selection->selected() && !Control::isPointing()) setIndexOfCurrentEntry(0);
  if (_isNews) _entry.open(Menu::News);
  _onOpened();
  if (!_profileSlotChanged) UIEventDispatcher::fireEvent(_optionalOnCompleteEvent);
  if (_blocked) hide();  // another one has come up meanwhile
}

void UIListMenu::setIndexOfCurrentEntry(int index) {
  if (index < 0 || index >= static_cast<int>(_menuEntriesActive.size())) return;
  _selection->select(_menuEntriesActive[index]->object().get<engine::Widget>());
}

void UIListMenu::choose(const engine::SceneObject& widget) {
  if (!Control::isPointing()) _selection->select(widget.get<engine::Widget>());
}

void UIListMenu::closeMenu() {
  if (!_menuOpen) return;
  _menuOpen = false;
  setChoosable(false);
  setClickAwayAreaActive(false);
  if (!_actionSet.empty() && !_isJustHiding) Control::removeActionSet(_actionSet);
  _isLeaving = true;
  _panel->exit();
}

void UIListMenu::onCloseMenuComplete() {
  if (!_isEntering) onLeft();
  if (_isJustHiding && !_blocked) onMenuClosed();
}

void UIListMenu::onLeft() {
  _isLeaving = false;
  if (_isJustHiding) return;
  _entry.close();
  if (_shouldPauseSim) {
    SimulationTime::removeTimeScaleModifier(simPauseID);
    UIEventDispatcher::fireEvent(E_UIEvent::PauseMenuClosed);
  }
  _onClosed();
}

}  // namespace N_game
