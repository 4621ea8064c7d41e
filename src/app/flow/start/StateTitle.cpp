#include "app/flow/start/StateTitle.h"

#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/run/StateLoadSavedRun.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/run/StateWheelOfWoes.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateCloudConflictReload.h"
#include "app/flow/start/StateInitProfile.h"
#include "app/flow/start/StateLedgerIntro.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventCoordinator.h"
#include "heroes/HeroBase.h"
#include "heroes/actions/flow/ActionTimers.h"
#include "heroes/buffs/BuffMan.h"
#include "menus/front/Transition.h"
#include "physics/world/SimulationTime.h"
#include "presentation/sound/AudioMan.h"
#include "run/challenges/ChallengeMan.h"
#include "run/challenges/DailyPuzzleMan.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleMan.h"
#include "services/leaderboards/WeeklyChallengeMan.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/PlatformMan.h"

namespace N_game {
namespace {

void updateDisplayName() {
  const auto& platform = ConsoleHelper::PlatformSpecificProperties;
  Profile& profile = *Profile::singleton();
  if (platform.MustUseActiveUserName || platform.IsApple) {
    profile.updatePlayerDisplayName("", ConsoleHelper::ActiveIdAsLeaderboardName());
  } else if (platform.HasAccount) {
    const std::string name = PlatformMan::singleton().getAccountDisplayName();
    profile.updatePlayerDisplayName(name, name);
  }
}

bool hasNothingFor(E_RunType runType) {
  return (runType == E_RunType::DailyPuzzle && !DailyPuzzleMan::getCurrentRunParams()) ||
         (runType == E_RunType::WeeklyChallenge && !WeeklyChallengeMan::getCurrentRunParams());
}

}  // namespace

void StateTitle::onEnter(const EventArgs& args) {
  fire(E_UIEvent::TitleScreenEnter);
  ConsoleHelper::IsCurrentlyOnTitleScreen = true;
  Control::setActionSet("Menu");
  const TitleScreenSetupInfo* info = args.find<TitleScreenSetupInfo>();
  _setupInfo = info ? *info : TitleScreenSetupInfo{};
  if (_setupInfo.showLogoEnter) Transition::singleton()->logoEnter();
  Profile::singleton()->resetRunData();
  updateDisplayName();
  forgetLastRun();
  ApplicationStateMachine::singleton()->initializeSeasonalEventTags();
  loadScene(C_TITLE_SCENE_NAME);
  ConsoleHelper::OnRichPresenceChange(RichPresenceType::richtext_Menus);
}

void StateTitle::forgetLastRun() {
  ChallengeMan::singleton()->reset();
  BuffMan::reset();
  ActionTimers::reset();
  BoardEventCoordinator::singleton()->reset();
  ObjectMan::reset();
  SimulationTime::reset();
  RuleMan::singleton()->resetActiveRules();
}

void StateTitle::onSceneLoaded() {
  if (_setupInfo.skipToRunTypeMenu) {
    fire(E_UIEvent::RunTypeMenuPreOpen, _setupInfo.runTypeToHighlight);
    fire(E_UIEvent::RunTypeMenuOpenRequested);
  } else {
    fire(E_UIEvent::TitleButtonRequested);
  }
  if (HeroBase* hero = ObjectMan::getHeroBase()) hero->destroyHero();
  // A hero who was left in mid-air falls on for a moment. If that has ended the run, the music was
  // stopped.
  AudioMan::singleton()->playTitleScreenMusic();
}

// There is nowhere else to go back to.
void StateTitle::onSceneFailed() { engine::current().giveUp("The title cannot be shown."); }

bool StateTitle::onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) {
  switch (event) {
    case E_ApplicationEvent::EAE_TitleContinueGame:
      choose(E_TitleChoice::Continue);
      return true;
    case E_ApplicationEvent::EAE_TitleNewGame:
      if (hasNothingFor(args.get<E_RunType>())) return true;
      choose(E_TitleChoice::NewGame, args.get<E_RunType>());
      return true;
    case E_ApplicationEvent::EAE_TitleExit:
      choose(E_TitleChoice::Exit);
      return true;
    case E_ApplicationEvent::EAE_ReloadProfileSlot:
      stateMachine().goToState<StateInitProfile>();
      return true;
    case E_ApplicationEvent::EAE_ReloadForCloudSaveReconciliation:
      // The title may still save on its way out. A new profile can't write over the save that the
      // account keeps.
      Profile::resetSingleton();
      stateMachine().goToState<StateCloudConflictReload>();
      return true;
    default:
      return false;
  }
}

void StateTitle::choose(E_TitleChoice choice, E_RunType runType) {
  fire(E_UIEvent::TitleScreenFinished);
  ConsoleHelper::IsCurrentlyOnTitleScreen = false;
  Control::setActionSet("NoInput");
  switch (choice) {
    case E_TitleChoice::Exit:
      return engine::current().requestQuit();
    case E_TitleChoice::Continue:
      return continueRun();
    case E_TitleChoice::NewGame:
      return startNewGame(runType);
  }
}

void StateTitle::continueRun() {
  if (!Profile::singleton()->hasActiveRun()) {
    return stateMachine().goToState<StateCharacterSelect>();
  }
  stateMachine().goToState<StateLoadSavedRun>();
  fire(E_UIEvent::AppleGKAccessPointHideRequested);
}

void StateTitle::startNewGame(E_RunType runType) {
  if (runType == E_RunType::WeeklyChallenge || runType == E_RunType::DailyPuzzle) {
    startPuzzleRun(runType);
  } else if (Profile::singleton()->hasCompletedFirstRunTutorial()) {
    stateMachine().goToState<StateCharacterSelect>();
  } else {
    stateMachine().goToState<StateLedgerIntro>();
  }
}

void StateTitle::startPuzzleRun(E_RunType runType) {
  Profile& profile = *Profile::singleton();
  profile.startNewRun(runType == E_RunType::WeeklyChallenge
                          ? RunDetails::createWeeklyChallengeRunDetails()
                          : RunDetails::createDailyPuzzleRunDetails());
  if (RuleMan::isWheelOfWoesEnabled()) return stateMachine().goToState<StateWheelOfWoes>();
  profile.generateNewActMap();
  fire(E_UIEvent::StartRunMapUIRequested);
  stateMachine().goToState<StateMap>();
}

}  // namespace N_game
