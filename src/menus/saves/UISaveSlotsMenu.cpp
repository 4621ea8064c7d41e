#include "menus/saves/UISaveSlotsMenu.h"

#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "run/profile/Profile.h"
#include "save/Meta.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

using N_application::Meta;

const engine::Registered<UISaveSlotsMenu> registered{"UISaveSlotsMenu"};

constexpr auto actionSet = "SaveSlotsMenu";

}  // namespace

void UISaveSlotsMenu::describe(engine::Describe<UISaveSlotsMenu>& type) {
  using Self = UISaveSlotsMenu;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("selection", &Self::_selection)
      .required("menuEntries", &Self::_menuEntries)
      .required("clickAwayArea", &Self::_clickAwayArea)
      .required("confirmationPrompt", &Self::_confirmationPrompt)
      .required("confirmationText", &Self::_confirmationText)
      .method("openMenu", &Self::openMenu)
      .method("closeMenu", &Self::closeMenu)
      .method("confirmEntry", &Self::confirmEntry)
      .method("deleteEntry", &Self::deleteEntry)
      .method("resolveConfirmationPrompt", &Self::resolveConfirmationPrompt)
      .check<&Self::check>();
}

void UISaveSlotsMenu::check(const engine::Value& where) const {
  if (_menuEntries.empty()) where.fail("there is no profile to choose");
}

void UISaveSlotsMenu::onCreated() {
  using Self = UISaveSlotsMenu;
  _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::onOpenMenuComplete>(this));
  _confirmationPrompt->panel().exitCompletedListeners().add(
      engine::Delegate<>::to<&Self::confirmationPromptExited>(this));
  _selection->setEnabled(false);
  _clickAwayArea->setActive(false);
}

void UISaveSlotsMenu::onEnabled() {
  using Self = UISaveSlotsMenu;
  _events.join<&Self::onMenuOpened>(E_UIEvent::SettingsMenuOpen, this);
  _events.join<&Self::onMenuOpened>(E_UIEvent::TitleLeaderboardRequested, this);
  _events.join<&Self::onMenuClosed>(E_UIEvent::SettingsMenuClosed, this);
  _events.join<&Self::onMenuClosed>(E_UIEvent::CloseTitleLeaderboardRequested, this);
  _events.join<&Self::onTitleScreenFinished>(E_UIEvent::TitleScreenFinished, this);
}

void UISaveSlotsMenu::onFrame(float) {
  if (!isListening() || !Control::getActionStarted("SaveSlotsDelete")) return;
  if (const UISaveSlotMenuEntry* entry = currentEntry()) deleteEntry(entry->index());
}

const UISaveSlotMenuEntry* UISaveSlotsMenu::currentEntry() const {
  const engine::Widget* chosen = _selection->selected();
  for (const auto& entry : _menuEntries) {
    const auto widgets = entry->object().getAllInChildren<engine::Widget>();
    if (chosen && std::ranges::find(widgets, chosen) != widgets.end()) return entry.get();
  }
  return nullptr;
}

// The player may have pressed "Play" just before this menu opened. It then closes without a change
// of profile.
void UISaveSlotsMenu::onTitleScreenFinished() {
  setBlocked(true);
  _menuOpen = false;
  _panel->exit();
}

void UISaveSlotsMenu::openMenu() {
  if (_menuOpen || _blocked || _panel->isRevealed() || !_panel->isFinishedAnimating()) return;
  Control::pushActionSet(actionSet);
  _panel->enter();
  for (const auto& entry : _menuEntries) entry->populateSlotInfo();
  _clickAwayArea->setActive(true);
  UIEventDispatcher::fireEvent(E_UIEvent::SaveSlotMenuOpened);
}

void UISaveSlotsMenu::onOpenMenuComplete() {
  _menuOpen = true;
  _selection->setEnabled(!_blocked);
  choose(0);
}

void UISaveSlotsMenu::choose(int index) {
  if (!Control::isPointing())
    _selection->select(_menuEntries[index]->object().get<engine::Widget>());
}

void UISaveSlotsMenu::confirmEntry(int index) {
  if (!isListening()) return;
  takeSlot(index);
  closeMenu(true);
}

void UISaveSlotsMenu::takeSlot(int slot) {
  Meta& meta = *Meta::singleton();
  // A deleted profile keeps the name that it was given since.
  const bool isDeleted = slot == meta.lastProfileSlot() && !meta.hasSlotData(slot);
  const std::string name = isDeleted ? Profile::singleton()->playerDisplayName() : "";
  meta.selectSlot(slot);
  Profile::resetSingleton();
  Profile::singleton()->updatePlayerDisplayName(name, name);
  ConsoleHelper::LoadCloudSaveFromSlot(Profile::singleton()->getProfileSlot());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ProfileSlotChanged);
}

void UISaveSlotsMenu::closeMenu(bool isSelectingSlot) {
  if (!isListening()) return;
  _menuOpen = false;
  _selection->setEnabled(false);
  _clickAwayArea->setActive(false);
  Control::removeActionSet(actionSet);
  _panel->exit();

  // After the profile in use was deleted, a fresh one takes its place.
  const int slot = Meta::singleton()->lastProfileSlot();
  const bool isSlotLost = !Meta::singleton()->hasSlotData(slot);
  if (isSlotLost) takeSlot(slot);
  UIEventDispatcher::fireEvent(E_UIEvent::SaveSlotMenuClosed);
  if (isSelectingSlot || isSlotLost)
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ReloadProfileSlot);
}

// --- Deleting

// While the question is open, nothing else may be chosen: it is about this profile.
void UISaveSlotsMenu::deleteEntry(int index) {
  if (!isListening()) return;
  _indexToDelete = index;
  setBlocked(true);
  _confirmationText->setText(StringProcessor::fill(sceneText("s_title_profile_delete_warning"),
                                                   std::to_string(index + 1)));
  _confirmationPrompt->openMenu();
}

void UISaveSlotsMenu::resolveConfirmationPrompt(bool yes) {
  if (!_confirmationPrompt->isOpen()) return;
  if (yes) {
    Meta::singleton()->deleteSlot(_indexToDelete);
    Profile& profile = *Profile::singleton();
    if (_indexToDelete == profile.getProfileSlot()) profile.initialize(_indexToDelete);
    for (const auto& entry : _menuEntries) entry->populateSlotInfo();
  }
  _confirmationPrompt->closeMenu();
}

void UISaveSlotsMenu::confirmationPromptExited() {
  setBlocked(false);
  choose(_indexToDelete);
}

void UISaveSlotsMenu::setBlocked(bool isBlocked) {
  _blocked = isBlocked;
  if (!_menuOpen) return;
  _selection->setEnabled(!isBlocked);
  _clickAwayArea->setActive(!isBlocked);
}

}  // namespace N_game
