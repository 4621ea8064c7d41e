#include "menus/runsetup/UIEncoreMenu.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/sound/SoundClip.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunParameters.h"
#include "services/leaderboards/PlayerInfoDatabase.h"

namespace N_game {
namespace {

const engine::Registered<UIEncoreMenu> registered{"UIEncoreMenu"};

constexpr float timeToCelebrate = 0.2f;  // seconds

}  // namespace

void UIEncoreMenu::describe(engine::Describe<UIEncoreMenu>& type) {
  using Self = UIEncoreMenu;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("menuItems", &Self::_menuItems)
      .required("charHeroVisuals", &Self::_charHeroVisuals)
      .required("rankNameSTM", &Self::_rankNameSTM)
      .required("rulesDescriptionSTM", &Self::_rulesDescriptionSTM)
      .required("unlockRequirementsDescriptionSTM", &Self::_unlockRequirementsDescriptionSTM)
      .required("enemyDifficultySTM", &Self::_enemyDifficultySTM)
      .required("scarabMultiplierSTM", &Self::_scarabMultiplierSTM)
      .required("topScoreSTM", &Self::_topScoreSTM)
      .required("startButton", &Self::_startButton)
      .field("startRunCelebrationAudio", &Self::_startRunCelebrationAudio)
      .field("browseClip", &Self::_browseClip)
      .field("stick", &Self::_stick)
      .method("setNextOption", &Self::setNextOption)
      .method("setCurrentOption", &Self::setCurrentOption)
      .method("confirm", &Self::confirm)
      .method("cancel", &Self::cancel)
      .check<&Self::check>();
}

void UIEncoreMenu::check(const engine::Value& where) const {
  if (_menuItems.empty()) where.fail("there is no rank to choose");
  if (_charHeroVisuals.size() != static_cast<std::size_t>(E_Hero::EH_COUNT)) {
    where.fail("each hero has its looks");
  }
}

void UIEncoreMenu::onCreated() {
  using Self = UIEncoreMenu;
  _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::onIsVisible>(this));
  _panel->exitCompletedListeners().add(engine::Delegate<>::to<&Self::onExitComplete>(this));
}

void UIEncoreMenu::onEnabled() {
  using Self = UIEncoreMenu;
  _events.join<&Self::onEncoreOpenRequested>(E_UIEvent::EncoreMenuOpenRequested, this);
  _events.join<&Self::onStringTablesLoaded>(E_GameEvent::EGE_StringTablesLoaded, this);
}

// --- Open and closed

void UIEncoreMenu::onEncoreOpenRequested(const EncoreMenuOpenRequestedData& request) {
  _heroType = request.heroType;
  for (int hero = 0; hero < std::ssize(_charHeroVisuals); ++hero) {
    _charHeroVisuals[hero]->object().setActive(hero == static_cast<int>(_heroType));
  }
  for (const auto& item : _menuItems) item->initialize(_heroType);
  if (Profile::singleton()->getRelicsUnlockedCountByPool(E_RelicPool::Shipping) == 1) {
    return setOutAtOnce();
  }
  tryFirstTimeProfileDataInitChecks();
  UIEventDispatcher::fireEvent(E_UIEvent::EncoreMenuBackButtonRequested);
  _isSelectionComplete = false;
  _currentIndex = 0;
  for (const auto& item : _menuItems) item->lateInitialize();
  showCurrent();
  _panel->enter();
}

// Reports the plain rank: that of an earlier visit, perhaps by another player, would still hold.
void UIEncoreMenu::setOutAtOnce() {
  _currentIndex = 0;
  reportCurrent();
  _isSelectionComplete = true;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_CharacterSelected, _heroType);
  callLater(timeToCelebrate, engine::Delegate<>::to<&UIEncoreMenu::onExitComplete>(this));
}

// A hero who won a plain run before there were ranks has won the plain rank.
void UIEncoreMenu::tryFirstTimeProfileDataInitChecks() const {
  Profile& profile = *Profile::singleton();
  const int hero = static_cast<int>(_heroType);
  if (profile.progressRecord().encore[hero].areCompleted[0] || !PlayerInfoDatabase::singleton())
    return;
  for (const auto& [key, run] : PlayerInfoDatabase::singleton()->dbFile().entries) {
    const bool isPlain =
        run.encoreRank == 0 && run.runType == LeaderboardProvider::E_LeaderboardRunType::Normal;
    if (run.isVictory && isPlain && run.heroType == _heroType) {
      profile.setEncoreRankCompleted(hero, 0);
    }
  }
}

void UIEncoreMenu::onIsVisible() {
  Control::setActionSet("EncoreMenu");
  _isVisible = true;
  _currentIndex = -1;
  setCurrentOption(0);
}

void UIEncoreMenu::onExitComplete() {
  if (_isSelectionComplete) {
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_CharacterPresentationCompleted);
  } else {
    UIEventDispatcher::fireEvent(E_UIEvent::CharacterSelectMenuEnterRequested);
  }
}

// --- The books

void UIEncoreMenu::onFrame(float time) {
  if (!_isVisible) return;
  followStick(time);
  if (Control::getActionStarted("MenuConfirm")) {
    confirm();
  } else if (Control::getActionStarted("MenuCancel")) {
    AudioMan::playBackClip();
    cancel();
  }
}

void UIEncoreMenu::followStick(float time) {
  const float push = Control::get2DAction("MenuNavigate").x;
  const int direction = (push > 0) - (push < 0);
  if (std::exchange(_heldDirection, direction) != direction) _stick.release();
  if (_stick.step(direction != 0, time)) setNextOption(direction);
}

void UIEncoreMenu::setNextOption(int direction) {
  const int count = static_cast<int>(_menuItems.size());
  setCurrentOption((_currentIndex + direction + count) % count);
}

void UIEncoreMenu::setCurrentOption(int newIndex) {
  if (!_isVisible || newIndex == _currentIndex) return;
  if (_currentIndex >= 0) {
    _menuItems[_currentIndex]->setSelected(false);
    AudioMan::singleton()->playSFXClip(_browseClip, 0.9f, 1.1f, 0.6f, false);
  }
  _currentIndex = newIndex;
  _menuItems[_currentIndex]->setSelected(true);
  showCurrent();
  reportCurrent();
}

void UIEncoreMenu::onStringTablesLoaded() {
  if (_isVisible) showCurrent();
}

void UIEncoreMenu::showCurrent() const {
  const UIEncoreMenuItem& item = current();
  const EncoreEntryData& data = item.getCurrentData();
  const bool isLocked = item.isLocked();
  _startButton->setUnlocked(canSetOut());
  _rankNameSTM->setText(data.runParams->getEncoreRankName());
  _rulesDescriptionSTM->object().setActive(!isLocked);
  _rulesDescriptionSTM->setText(item.getRulesText());
  _unlockRequirementsDescriptionSTM->object().setActive(isLocked);
  if (isLocked) {
    _unlockRequirementsDescriptionSTM->setText(sceneText(data.unlockDescriptionStringID));
  }
  _enemyDifficultySTM->setText(data.enemyDifficultyString);
  _scarabMultiplierSTM->setText(data.scarabMultiplierString);
  const auto& topScores =
      Profile::singleton()->progressRecord().encore[static_cast<int>(_heroType)].topScores;
  _topScoreSTM->setText("<c=gold-victory>" + StringProcessor::grouped(topScores[item.getRank()]));
}

void UIEncoreMenu::reportCurrent() const {
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_OnEncoreMenuOptionChanged,
      EncoreMenuOptionChangedData{current().getCurrentData().runParams, current().getRank()});
}

void UIEncoreMenu::confirm() {
  if (!_isVisible) return;
  if (!canSetOut()) {
    AudioMan& audio = *AudioMan::singleton();
    audio.playSFXClip(audio.unavailableClip(), 1, 1, 1, false);
    return;
  }
  AudioMan::singleton()->playSFXClip(_startRunCelebrationAudio, 0.9f, 1, 0.5f);
  _charHeroVisuals[static_cast<int>(_heroType)]->activate();
  _isSelectionComplete = true;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_CharacterSelected, _heroType);
  UIEventDispatcher::fireEvent(E_UIEvent::EncoreMenuCloseRequested);
  _isVisible = false;
  _panel->exit();
  Control::setActionSet("NoInput");
}

void UIEncoreMenu::cancel() {
  if (!_isVisible) return;
  UIEventDispatcher::fireEvent(E_UIEvent::EncoreMenuCloseRequested);
  _isVisible = false;
  _menuItems[_currentIndex]->setSelected(false);
  _panel->exit();
}

}  // namespace N_game
