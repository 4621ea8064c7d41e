#include "menus/runsetup/UICharacterSelectMenu.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "engine/sound/SoundClip.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "menus/runsetup/UIEncoreMenu.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<UICharacterSelectMenu> registered{"UICharacterSelectMenu"};

}  // namespace

void CharacterSelectOption::describe(engine::Describe<CharacterSelectOption>& type) {
  type.required("animator", &CharacterSelectOption::animator)
      .required("charDescription", &CharacterSelectOption::charDescription);
}

void UICharacterSelectMenu::describe(engine::Describe<UICharacterSelectMenu>& type) {
  using Self = UICharacterSelectMenu;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("options", &Self::_options)
      .required("startButton", &Self::_startButton)
      .required("startButtonText", &Self::_startButtonText)
      .field("startRunCelebrationAudio", &Self::_startRunCelebrationAudio)
      .field("unavailableClip", &Self::_unavailableClip)
      .method("setNextOption", &Self::setNextOption)
      .method("setCurrentOption", &Self::setCurrentOption)
      .method("confirm", &Self::confirm)
      .method("cancel", &Self::cancel);
}

void UICharacterSelectMenu::onCreated() {
  using Self = UICharacterSelectMenu;
  _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::onIsVisible>(this));
  _panel->exitCompletedListeners().add(engine::Delegate<>::to<&Self::onExitComplete>(this));
}

void UICharacterSelectMenu::onEnabled() {
  _events.join<&UICharacterSelectMenu::open>(E_UIEvent::CharacterSelectMenuEnterRequested, this);
  using UI = E_UIEvent;
  for (const UI event : {UI::EquipmentMenuOpened, UI::RelicMenuRequested, UI::SeedInputOpen}) {
    _events.join<&UICharacterSelectMenu::onMenuOpened>(event, this);
  }
  for (const UI event : {UI::EquipmentMenuClosed, UI::RelicMenuClosed, UI::SeedInputClosed}) {
    _events.join<&UICharacterSelectMenu::onMenuClosed>(event, this);
  }
}

void UICharacterSelectMenu::open() {
  _isVisible = _isSelectionComplete = false;
  _menusOver = 0;
  _panel->enter();
}

void UICharacterSelectMenu::onIsVisible() {
  Control::setActionSet("CharacterSelectMenu");
  showOption(_currentIndex, true);
  refreshStartButton();
  _isVisible = true;
  UIEventDispatcher::fireEvent(E_UIEvent::CharacterSelectMenuOpenComplete);
}

void UICharacterSelectMenu::onFrame(float) {
  if (!isListening()) return;
  if (Control::getActionStarted("MenuNavigate")) {
    const float way = Control::get2DAction("MenuNavigate").x;
    if (way != 0) setNextOption(way > 0 ? 1 : -1);
  } else if (Control::getActionStarted("MenuConfirm")) {
    confirm();
  } else if (Control::getActionStarted("CharacterMenuCancel")) {
    cancel();
  }
}

void UICharacterSelectMenu::setNextOption(int direction) {
  const int count = static_cast<int>(_options.size());
  setCurrentOption((_currentIndex + direction + count) % count);
}

void UICharacterSelectMenu::setCurrentOption(int newIndex) {
  if (!isListening() || newIndex == _currentIndex) return;
  showOption(_currentIndex, false);
  _currentIndex = newIndex;
  showOption(_currentIndex, true);
  refreshStartButton();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_CharacterSelectOptionChanged,
                                 CharacterSelectOptionChangedData{_currentIndex});
}

void UICharacterSelectMenu::showOption(int index, bool isCurrent) {
  const CharacterSelectOption& option = _options[index];
  option.charDescription->setActive(isCurrent);
  option.animator->play(isCurrent ? "UI-char-select-hero-enter" : "UI-char-select-hero-exit");
}

bool UICharacterSelectMenu::isSelectable() const {
  return _currentIndex != static_cast<int>(E_Hero::EH_Dryad) ||
         Profile::singleton()->hasUnlockedDruid();
}

void UICharacterSelectMenu::refreshStartButton() {
  _startButton->setInteractable(isSelectable());
  _startButtonText->setText(
      DKStringTable::getEntry(E_StringTable::Scene, isSelectable() ? "S_character_select_StartRun"
                                                                   : "s_relics_screen_locked"));
}

void UICharacterSelectMenu::confirm() {
  if (!isListening()) return;
  if (!isSelectable()) {
    AudioMan::singleton()->playSFXClip(_unavailableClip, 1, 1, 1, false);
    return;
  }
  AudioMan::singleton()->playSFXClip(_startRunCelebrationAudio, 0.9f, 1, 0.5f);
  _isSelectionComplete = true;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_CharacterSelected,
                                 CharacterSelectedData{static_cast<E_Hero>(_currentIndex)});
  Control::setActionSet("NoInput");
  UIEventDispatcher::fireEvent(E_UIEvent::CharacterSelectMenuExitRequested);
  _panel->exit();
}

void UICharacterSelectMenu::cancel() {
  if (!isListening()) return;
  _isVisible = false;
  _panel->exit();
  showOption(_currentIndex, false);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_BackToTitleScreen);
}

void UICharacterSelectMenu::onExitComplete() {
  if (!_isSelectionComplete) return;
  UIEventDispatcher::fireEvent(E_UIEvent::EncoreMenuOpenRequested,
                               EncoreMenuOpenRequestedData{static_cast<E_Hero>(_currentIndex)});
}

}  // namespace N_game
