#include "app/flow/start/StateCharacterSelect.h"

#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/run/StateLoadTutorial.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/run/StateWheelOfWoes.h"
#include "app/flow/start/StateCloudConflictReload.h"
#include "app/flow/start/StateTitle.h"
#include "engine/system/Clock.h"
#include "menus/front/Transition.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

std::uint64_t seedOfNow() {
  return static_cast<std::uint64_t>(engine::ticksSinceYearOne(engine::services().clock.localNow()));
}

}  // namespace

void StateCharacterSelect::onEnter(const EventArgs& args) {
  const E_RunType* runType = args.find<E_RunType>();
  _runType = runType ? *runType : E_RunType::Normal;
  _hero = E_Hero::EH_Warrior;
  _gameSeed = seedOfNow();
  _isGameSeedOverridden = false;
  _runParams = ApplicationStateMachine::singleton()->normalRunParameters();
  loadScene(C_CHARACTER_SELECT_SCENE);
  using Self = StateCharacterSelect;
  _events.join<&Self::onOptionChanged>(E_GameEvent::EGE_CharacterSelectOptionChanged, this);
  _events.join<&Self::onSeedUpdated>(E_GameEvent::EGE_NormalGameSeedUpdated, this);
  _events.join<&Self::onEncoreOptionChanged>(E_GameEvent::EGE_OnEncoreMenuOptionChanged, this);
}

void StateCharacterSelect::onSceneLoaded() {
  updateRunDetails();
  fire(E_UIEvent::CharacterSelectMenuEnterRequested);
}

void StateCharacterSelect::onOptionChanged(const CharacterSelectOptionChangedData& option) {
  _hero = static_cast<E_Hero>(option.heroIndex);
  updateRunDetails();
}

void StateCharacterSelect::onEncoreOptionChanged(const EncoreMenuOptionChangedData& change) {
  _runParams = change.runParams;
  _encoreRank = change.encoreRank;
  updateRunDetails();
}

void StateCharacterSelect::onSeedUpdated(const NormalGameSeedUpdatedData& change) {
  _isGameSeedOverridden = change.overrideGameSeed;
  _gameSeed = change.overrideGameSeed ? change.seed : seedOfNow();
  if (change.overrideGameSeed) {
    _isGameSeedOverriddenByDirectSeedInput = change.overrideGameSeedWithDirectSeedInput;
  }
  updateRunDetails();
}

// What hero select shows is what the run starts with.
void StateCharacterSelect::updateRunDetails() {
  _runDetails =
      RunDetails::createNormalRunDetails(_hero, _gameSeed, _runParams, _isGameSeedOverridden,
                                         _isGameSeedOverriddenByDirectSeedInput, _encoreRank);
  fire(E_GameEvent::EGE_RunDetailsUpdated, RunDetailsUpdatedData{_runDetails});
}

bool StateCharacterSelect::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_CharacterSelected:
      startRun();
      return true;
    case E_ApplicationEvent::EAE_CharacterPresentationCompleted:
      leaveWithHero();
      return true;
    case E_ApplicationEvent::EAE_BackToTitleScreen:
      goBack();
      return true;
    case E_ApplicationEvent::EAE_ReloadForCloudSaveReconciliation:
      Transition::singleton()->logoEnter();
      stateMachine().goToState<StateCloudConflictReload>();
      return true;
    default:
      return false;
  }
}

// Back to the menu of run types. A new player hasn't been there yet, and goes back to the title.
void StateCharacterSelect::goBack() {
  stateMachine().goToState<StateTitle>(TitleScreenSetupInfo{
      .skipToRunTypeMenu = Profile::singleton()->hasCompletedFirstRunTutorial()});
}

void StateCharacterSelect::startRun() {
  Profile& profile = *Profile::singleton();
  profile.setEndOfRunTrinket(nullptr);
  profile.startNewRun(_runDetails);
  if (profile.isPractising() || RuleMan::isWheelOfWoesEnabled()) return;
  profile.generateNewActMap();
  fire(E_UIEvent::StartRunMapUIRequested);
}

void StateCharacterSelect::leaveWithHero() {
  Profile& profile = *Profile::singleton();
  if (profile.needsHeroTutorial(_hero) && profile.isNormalRun()) {
    profile.generateNewActMap();
    stateMachine().goToState<StateLoadTutorial>();
  } else if (RuleMan::isWheelOfWoesEnabled()) {
    stateMachine().goToState<StateWheelOfWoes>();
  } else {
    stateMachine().goToState<StateMap>();
  }
}

}  // namespace N_game
