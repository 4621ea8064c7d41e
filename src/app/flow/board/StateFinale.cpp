#include "app/flow/board/StateFinale.h"

#include "app/flow/board/BoardFlow.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/board/StateRoundIntro.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "board/events/StageEvents.h"
#include "menus/front/Transition.h"
#include "presentation/sound/AudioMan.h"
#include "run/dialogs/TutorialEvents.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "services/achievements/GameAchievements.h"
#include "services/leaderboards/PlayerInfoDatabase.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

RoundIntroInfo introOfExits() { return {.nextState = typeid(StatePresentExits)}; }

}  // namespace

StateFinale::StateFinale() {
  addChild<StatePresentFinalePegTally>();
  addChild<StatePresentFinaleMonsterRoundEndBuffEffects>();
  addChild<StatePresentLootChest>();
  addChild<StatePresentScoreCard>();
}

void StateFinale::start() {
  _chestRetrieved = _needsRestart = false;
  Profile& profile = *Profile::singleton();
  const MapRoom& room = *profile.mapState()->currentRoom();
  fire(E_GameEvent::EGE_FinaleStarted,
       FinaleStartedData{.isTrinketRoom = room.isTrinketGivingRoom(),
                         .isTreasureRoom = room.isTreasureRoom()});
  if (!room.specialRoomDef) return;
  if (room.specialRoomDef->roomType == E_SpecialRoomType::Elite) {
    ConsoleHelper::OnHeroStatisticIncrementInteger(HeroStatisticType::Elites, 1);
  }
  if (const NodeDefinition* node = room.specialRoomDef->nodeDef) {
    GameAchievements::onNodeComplete(node->nodeCompleteAchievement, profile.heroType());
  }
}

bool StateFinale::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_GameRoundCompleted:
      land();
      return true;
    case E_ApplicationEvent::EAE_ChestRetrieved:
      _chestRetrieved = true;
      return true;
    case E_ApplicationEvent::EAE_Restart:
      _needsRestart = true;
      Transition::singleton()->enter(false);
      fire(E_UIEvent::WallsExitRequested);
      return true;
    case E_ApplicationEvent::EAE_TransitionStarted:
      if (_needsRestart) stateMachine().goToState<StateTitle>(TitleScreenSetupInfo{true});
      return false;
    case E_ApplicationEvent::EAE_ReloadForCloudSaveReconciliation:
      reloadForCloudSave(stateMachine());
      return true;
    default:
      return false;
  }
}

void StateFinale::land() {
  fire(E_GameEvent::EGE_RoundEnding);
  if (hasRoundEndBuffEffects()) {
    stateMachine().goToState<StatePresentFinaleMonsterRoundEndBuffEffects>(_chestRetrieved);
  } else {
    stateMachine().goToState<StatePresentFinalePegTally>(_chestRetrieved);
  }
}

void StatePresentFinaleMonsterRoundEndBuffEffects::onEnter(const EventArgs& args) {
  StateRoundEndBuffEffects::onEnter(args);
  _chestReceived = args.get<bool>();
}

void StatePresentFinaleMonsterRoundEndBuffEffects::onCompletion() {
  stateMachine().goToState<StatePresentFinalePegTally>(_chestReceived);
}

void StatePresentFinalePegTally::onEnter(const EventArgs& args) {
  _chestReceived = args.get<bool>();
  _challengePresenting = _tallyComplete = false;
}

bool StatePresentFinalePegTally::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_GameScorePresentationCompleted:
      fire(E_GameEvent::EGE_PegTallyComplete, PegTallyCompleteData{.isBoardExitTally = false});
      _tallyComplete = true;
      if (!_challengePresenting) leave();
      return true;
    case E_ApplicationEvent::EAE_ChallengeCompleteStarted:
      _challengePresenting = true;
      return true;
    case E_ApplicationEvent::EAE_PresentationsComplete:
      _challengePresenting = false;
      if (_tallyComplete) leave();
      return true;
    default:
      return false;
  }
}

void StatePresentFinalePegTally::leave() {
  if (_chestReceived) return stateMachine().goToState<StatePresentLootChest>();
  stateMachine().goToState<StateRoundIntro>(introOfExits());
}

void StatePresentLootChest::onEnter(const EventArgs&) {
  Control::setActionSet("EquipMenu");
  fire(E_GameEvent::EGE_LootChestPresentationRequested);
}

bool StatePresentLootChest::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_ChestLooted: {
      const Profile& profile = *Profile::singleton();
      if (profile.isPuzzle() && profile.isInBossRoom()) {
        finishDailyPuzzle();
      } else {
        fire(E_GameEvent::EGE_TutorialRequested,
             TutorialRequestedData{.type = E_TutorialType::AfterLootReceived});
      }
      return true;
    }
    case E_ApplicationEvent::EAE_TutorialNotFound:
    case E_ApplicationEvent::EAE_TutorialCompleted:
      stateMachine().goToState<StateRoundIntro>(introOfExits());
      return true;
    case E_ApplicationEvent::EAE_TutorialCompletedDemoOver:
      stateMachine().goToState<StateDemoEndFlow>(true);
      return true;
    case E_ApplicationEvent::EAE_TransitionStarted:
      if (Profile::singleton()->hasActiveRun()) return false;  // only a puzzle ends with its chest
      AudioMan::singleton()->playTitleScreenMusic();
      stateMachine().goToState<StateTitle>(TitleScreenSetupInfo{
          .skipToRunTypeMenu = true, .runTypeToHighlight = E_RunType::DailyPuzzle});
      return true;
    case E_ApplicationEvent::EAE_GameRoundCompleted:
      return true;  // the hero comes to rest behind the chest
    default:
      return false;
  }
}

void StatePresentLootChest::finishDailyPuzzle() {
  Profile& profile = *Profile::singleton();
  profile.setWaitingForAppleUserReviewPrompt(true);
  if (profile.dailyCompletedIDs().size() > 1) {
    profile.setWaitingForAppleNotificationPermPrompt(true);
  }
  profile.finalizeRun(PlayerInfoSnapshot{});
  DuskbannerStorage::saveGame(profile.getProfileSlot());
  Transition::singleton()->enter(false);
  fire(E_UIEvent::WallsExitRequested);
}

void StatePresentScoreCard::onEnter(const EventArgs&) {
  Control::setActionSet("Menu");
  Transition::singleton()->enter(false);
  fire(E_UIEvent::WallsExitRequested);
}

bool StatePresentScoreCard::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  if (event != E_ApplicationEvent::EAE_TransitionStarted) return false;
  fire(E_UIEvent::ScoreCardEnterRequested);
  return true;
}

}  // namespace N_game
