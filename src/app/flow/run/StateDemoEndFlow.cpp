#include "app/flow/run/StateDemoEndFlow.h"

#include "app/flow/run/RunSnapshot.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "menus/front/Transition.h"
#include "physics/world/SimulationTime.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "services/achievements/GameAchievements.h"
#include "services/kiosk/PlayerInfoClient.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

constexpr std::uint32_t fewShots = 90;  // of a whole run, for the achievement
constexpr int manyRelics = 10;          // at once, likewise
constexpr float verdictTime = 2.5f;     // of a lost puzzle, in seconds

}  // namespace

void StateDemoEndFlow::onEnter(const EventArgs& args) {
  const bool* isVictory = args.find<bool>();
  _victoryEnding = isVictory && *isVictory;
  _isAsking = false;
  _verdict.reset();
  _visitor = {};
  Control::setActionSet("NoInput");
  Transition::singleton()->enter(false);
  fire(E_UIEvent::WallsExitRequested);
}

void StateDemoEndFlow::update() {
  if (_verdict.isRunning() && _verdict.ends(frameTime())) leaveDailyPuzzle();
}

bool StateDemoEndFlow::onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) {
  switch (event) {
    case E_ApplicationEvent::EAE_TransitionStarted:
      if (Profile::singleton()->isPuzzle()) {
        endDailyPuzzle();
      } else if (PlayerInfoClient::station) {
        askForName();
      } else {
        endRun();
      }
      return true;
    case E_ApplicationEvent::EAE_DEMO_PlayerInfoConfirmed:
      if (_isAsking) {
        _visitor = args.get<PlayerInfoSnapshot>();
        finalizeRun();
      } else {
        fire(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, args);
      }
      fire(E_UIEvent::DEMO_LeaderboardRequested);
      Control::setActionSet("Menu");
      return true;
    case E_ApplicationEvent::EAE_DEMO_LeaderboardSeen:
      if (_isAsking) {
        reviewRun();
      } else if (GameParams::isDemoMode()) {
        backToTitle();
      }
      return true;
    case E_ApplicationEvent::EAE_DEMO_PlayerInfoOptedOut:
      if (_isAsking) {
        endRun();
        return true;
      }
      fire(E_GameEvent::EGE_DEMO_PlayerInfoSkipped);
      Control::setActionSet("Menu");
      backToTitle();
      return true;
    default:
      return false;
  }
}

void StateDemoEndFlow::backToTitle() {
  stateMachine().goToState<StateTitle>(TitleScreenSetupInfo{.showLogoEnter = true});
}

void StateDemoEndFlow::endDailyPuzzle() {
  Profile& profile = *Profile::singleton();
  if (!profile.dailyCompletedIDs().empty()) profile.setWaitingForAppleNotificationPermPrompt(true);
  profile.finalizeRun(PlayerInfoSnapshot{});
  DuskbannerStorage::saveGame(profile.getProfileSlot());
  _verdict.start(verdictTime);
}

void StateDemoEndFlow::leaveDailyPuzzle() {
  SimulationTime::reset();
  AudioMan::singleton()->playTitleScreenMusic();
  stateMachine().goToState<StateTitle>(TitleScreenSetupInfo{
      .skipToRunTypeMenu = true, .runTypeToHighlight = E_RunType::DailyPuzzle});
}

void StateDemoEndFlow::askForName() {
  _isAsking = true;
  Control::setActionSet("Menu");
  fire(E_UIEvent::DEMO_PlayerInfoPanelRequested);
}

void StateDemoEndFlow::endRun() {
  finalizeRun();
  reviewRun();
}

void StateDemoEndFlow::reviewRun() {
  stateMachine().goToState<StateRunReview>(RunReviewStartedData{
      .relicUnlocked = _victoryEnding ? _relicUnlocked : E_Relic::INVALID,
      .runReviewType = _victoryEnding ? RunReviewType::Victory : RunReviewType::Death,
      .runType = _runType});
  Control::setActionSet("Menu");
}

void StateDemoEndFlow::finalizeRun() {
  Profile& profile = *Profile::singleton();
  PlayerInfoSnapshot snapshot = takeRunSnapshot(_victoryEnding);
  if (!_visitor.handle.empty()) {
    snapshot.handle = _visitor.handle;
    snapshot.email = _visitor.email;
  }
  fire(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, snapshot);

  _runType = profile.activeRunType();
  if (_victoryEnding) {
    ConsoleHelper::OnHeroStatisticIncrementInteger(HeroStatisticType::Victories, 1);
    if (_runType == E_RunType::WeeklyChallenge) GameAchievements::onWeeklyRunCompleted();
    const bool counts = _runType == E_RunType::WeeklyChallenge || _runType == E_RunType::Normal;
    if (counts && profile.shotsFired() <= fewShots) GameAchievements::onWinWithFewShots();
  }
  ConsoleHelper::OnHeroStatisticIncrementFloat(HeroStatisticType::Gold,
                                               static_cast<float>(profile.loot()) / 1'000'000);
  _relicUnlocked =
      _victoryEnding && _runType == E_RunType::Normal ? grantRelic() : E_Relic::INVALID;
  profile.finalizeRun(snapshot);
  DuskbannerStorage::saveGame(profile.getProfileSlot());
}

E_Relic StateDemoEndFlow::grantRelic() const {
  Profile& profile = *Profile::singleton();
  const MapRoom* room = profile.mapState() ? profile.mapState()->currentRoom() : nullptr;
  if (room && room->specialRoomDef && room->specialRoomDef->nodeDef) {
    GameAchievements::onNodeComplete(room->specialRoomDef->nodeDef->nodeCompleteAchievement,
                                     profile.heroType());
  }
  profile.masterActiveRelics();
  if (profile.getActiveRelicCount() >= manyRelics)
    GameAchievements::onWinWithTenRelicsOnCompleted();
  return profile.unlockNextRelic();
}

}  // namespace N_game
