#include "menus/runsetup/UICharacterSelectMenu.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "engine/sound/SoundClip.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "menus/runsetup/UIEncoreMenu.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/ProfileRecords.h"

namespace N_game {
namespace {

const engine::Registered<UICharacterSelectMenu> registered{"UICharacterSelectMenu"};

// Seconds in which "back" does nothing after the greeting, which is hurried by the same key: one
// press too many must not leave the screen.
constexpr float deafAfterGreeting = 1;

}  // namespace

void UICharacterSelectMenu::describe(engine::Describe<UICharacterSelectMenu>& type) {
  using Self = UICharacterSelectMenu;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("charDescriptions", &Self::_charDescriptions)
      .required("charTabs", &Self::_charTabs)
      .required("charHeroVisuals", &Self::_charHeroVisuals)
      .field("encoreCounters", &Self::_encoreCounters)
      .required("startButton", &Self::_startButton)
      .field("startRunCelebrationAudio", &Self::_startRunCelebrationAudio)
      .method("setNextOption", &Self::setNextOption)
      .method("setCurrentOption", &Self::setCurrentOption)
      .method("confirm", &Self::confirm)
      .method("cancel", &Self::cancel)
      .check<&Self::check>();
}

void UICharacterSelectMenu::check(const engine::Value& where) const {
  constexpr auto heroes = static_cast<std::size_t>(E_Hero::EH_COUNT);
  if (_charDescriptions.size() != heroes || _charTabs.size() != heroes ||
      _charHeroVisuals.size() != heroes) {
    where.fail("each hero has a description, a tab and its looks");
  }
  if (_encoreCounters.size() >= PerEncoreRank<bool>().size()) {
    where.fail("there are more encoreCounters than ranks");
  }
}

void UICharacterSelectMenu::onCreated() {
  using Self = UICharacterSelectMenu;
  _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::onIsVisible>(this));
  _panel->exitCompletedListeners().add(engine::Delegate<>::to<&Self::onExitComplete>(this));
}

void UICharacterSelectMenu::onEnabled() {
  _currentIndex = 0;
  _events.join<&UICharacterSelectMenu::open>(E_UIEvent::CharacterSelectMenuEnterRequested, this);
}

// --- Open and closed

void UICharacterSelectMenu::open() {
  _isVisible = _isSelectionComplete = false;
  showOption(true);
  _panel->enter();
}

void UICharacterSelectMenu::onIsVisible() {
  Control::setActionSet("CharacterSelectMenu");
  _isVisible = true;
  const Profile& profile = *Profile::singleton();
  _deafToBack = profile.hasCompletedFirstRunTutorial() ? 0 : deafAfterGreeting;
  if (profile.hasUnlockedDruid() && !profile.playerRecord().displayed.heroDruidUnlock) {
    UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptRequested,
                                 UnlockPromptRequestedData{.heroUnlocked_Druid = true});
  } else {
    UIEventDispatcher::fireEvent(E_UIEvent::CharacterSelectMenuOpenComplete);
  }
}

void UICharacterSelectMenu::onExitComplete() {
  if (!_isSelectionComplete) return;
  UIEventDispatcher::fireEvent(E_UIEvent::EncoreMenuOpenRequested,
                               EncoreMenuOpenRequestedData{static_cast<E_Hero>(_currentIndex)});
}

// --- From hero to hero

bool UICharacterSelectMenu::isListening() const {
  return _isVisible && !_isSelectionComplete &&
         !OpenMenus::isAny(Menu::Gear | Menu::Relics | Menu::Seed);
}

void UICharacterSelectMenu::onFrame(float time) {
  if (!isListening()) return;
  _deafToBack -= time;
  if (Control::getActionStarted("MenuNavigate")) {
    const float way = Control::get2DAction("MenuNavigate").x;
    if (way != 0) setNextOption(way > 0 ? 1 : -1);
  } else if (Control::getActionStarted("MenuConfirm")) {
    confirm();
  } else if (_deafToBack <= 0 && Control::getActionStarted("CharacterMenuCancel")) {
    AudioMan::playBackClip();
    cancel();
  } else if (!GameParams::disableDebugCheats() &&
             Control::getAction("DEBUG_StartWithoutTutorial")) {
    playCheats();
  }
}

void UICharacterSelectMenu::setNextOption(int direction) {
  const int count = static_cast<int>(_charHeroVisuals.size());
  if (count > 0) setCurrentOption((_currentIndex + direction + count) % count);
}

void UICharacterSelectMenu::setCurrentOption(int newIndex) {
  if (!isListening() || newIndex == _currentIndex) return;
  showOption(false);
  _currentIndex = newIndex;
  showOption(true);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_CharacterSelectOptionChanged,
                                 CharacterSelectOptionChangedData{_currentIndex});
}

void UICharacterSelectMenu::showOption(bool isCurrent) {
  _charDescriptions[_currentIndex]->setActive(isCurrent);
  _charTabs[_currentIndex]->setSelection(isCurrent);
  UICharacterSelectOption& hero = *_charHeroVisuals[_currentIndex];
  hero.highlight(isCurrent);
  if (!isCurrent) return;
  // Only the dryad has to be earned.
  if (isCurrentHero(E_Hero::EH_Dryad)) hero.setSelectable(Profile::singleton()->hasUnlockedDruid());
  _startButton->setUnlocked(isSelectable());
  refreshEncoreRannkDisplay();
}

bool UICharacterSelectMenu::isSelectable() const {
  return _charHeroVisuals[_currentIndex]->isSelectable() ||
         (isCurrentHero(E_Hero::EH_Wizard) && GameParams::enableWizard());
}

void UICharacterSelectMenu::refreshEncoreRannkDisplay() {
  const auto& isWon = Profile::singleton()->progressRecord().encore[_currentIndex].areCompleted;
  for (int i = 0; i < std::ssize(_encoreCounters); ++i) _encoreCounters[i]->setActive(isWon[i + 1]);
}

// --- Away from here

void UICharacterSelectMenu::confirm() {
  if (!isListening()) return;
  if (isSelectable()) return setOut();
  AudioMan& audio = *AudioMan::singleton();
  audio.playSFXClip(audio.unavailableClip(), 1, 1, 1, false);
}

void UICharacterSelectMenu::setOut() {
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
  _charTabs[_currentIndex]->setSelection(false);
  _charHeroVisuals[_currentIndex]->highlight(false);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_BackToTitleScreen);
}

// For developers: to the first board without a lesson, and all relics at once.
void UICharacterSelectMenu::playCheats() {
  Profile& profile = *Profile::singleton();
  if (Control::getActionStarted("SkipTutorial")) {
    _charHeroVisuals[_currentIndex]->activate();
    profile.DEBUG_skipTutorials(static_cast<E_Hero>(_currentIndex));
    setOut();
  } else if (Control::getActionStarted("MenuButton2")) {
    if (profile.checkIfAllRelicsUnlocked()) return profile.masterActiveRelics();
    profile.unlockAllRelics();
  }
}

}  // namespace N_game
