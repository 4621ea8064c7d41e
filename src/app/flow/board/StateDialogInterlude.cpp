#include "app/flow/board/StateDialogInterlude.h"

#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/board/StateRoundIntro.h"
#include "app/flow/run/DemoRestartRequest.h"
#include "app/flow/run/StateDemoRestart.h"
#include "app/input/Control.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "menus/front/Transition.h"
#include "run/challenges/ChallengeEvents.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

constexpr int highRank = 3;  // the encore rank about which each hero has something to say
constexpr std::array rankTalks = {"RANK3_WARRIOR_FIRST_TIME", "RANK3_ROGUE_FIRST_TIME",
                                  "RANK3_WIZARD_FIRST_TIME", "RANK3_DRUID_FIRST_TIME"};

}  // namespace

StateDialogInterlude::StateDialogInterlude() {
  addChild<StateReceiveChallengePresentation>();
  addChild<StateReceiveTrinketPresentation>();
}

void StateDialogInterlude::onEnter(const EventArgs& args) {
  _setupInfo = args.get<GameSetupInfo>();
  _dialog = nullptr;
  _isCurtainRaised = false;
  _isEquipMenuDone = true;
  fire(E_UIEvent::LeftWallEnterRequested);
}

void StateDialogInterlude::update() {
  if (isDemoRestartRequested()) stateMachine().goToState<StateDemoRestart>();
  if (!_isCurtainRaised || !_isEquipMenuDone) return;

  Control::setActionSet("In-game");
  const bool isPlaying = Profile::singleton()->currentBoardState() == Profile::E_BoardState::Normal;
  stateMachine().goToState<StateRoundIntro>(RoundIntroInfo{
      .nextState = isPlaying ? StateKey(typeid(StatePlaying)) : StateKey(typeid(StatePresentExits)),
      .isLoadingSavedGame = _setupInfo.isLoadingSavedGame,
      .isLevelStart = !_setupInfo.isLoadingSavedGame});
}

bool StateDialogInterlude::onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) {
  switch (event) {
    case E_ApplicationEvent::EAE_TransitionFinished:
      _isCurtainRaised = true;
      return true;
    case E_ApplicationEvent::EAE_LeftWallInPlace:
      requestDialog();
      return true;
    case E_ApplicationEvent::EAE_DialogComplete:
      presentGifts();
      return true;
    case E_ApplicationEvent::EAE_ChestLooted: {
      _isEquipMenuDone = true;
      const bool* wasEquipped = args.find<bool>();
      if (wasEquipped && *wasEquipped && _dialog && _dialog->challenge) {
        presentChallenge();
      } else {
        moveOn();
      }
      return true;
    }
    case E_ApplicationEvent::EAE_ChallengeReceived:
      if (_isEquipMenuDone) moveOn();
      return true;
    default:
      return false;
  }
}

const DialogSequenceData* StateDialogInterlude::chooseDialog() const {
  Profile& profile = *Profile::singleton();
  const int level = profile.getCurrentLevelIndex();
  const int hero = static_cast<int>(profile.heroType());
  std::string id = _setupInfo.dialogOverride;
  if (!profile.isPractising() && level == 1 &&
      profile.activeRunDetails()->encoreRank() == highRank &&
      profile.isFirstTimePlayingEncoreRank(hero, highRank)) {
    id = rankTalks.at(hero);
  }
  if (!id.empty()) return DialogSequenceDatabase::getDialogSequenceById(id);
  if (level <= 1 || profile.mapState()->currentRoom()->isWorldEndRoom || profile.isPuzzle()) {
    return nullptr;
  }
  return DialogSequenceDatabase::getValidSequence(profile.getNextDialogCategory());
}

void StateDialogInterlude::requestDialog() {
  if (!_setupInfo.isLoadingSavedGame) _dialog = chooseDialog();
  fire(E_GameEvent::EGE_DialogSequenceStartRequested,
       DialogSequenceStartRequestedData{.dialogSequence = _dialog});
  fire(E_GameEvent::EGE_DialogInterludeStarted);
}

void StateDialogInterlude::presentGifts() {
  if (_dialog && _dialog->itemReward) {
    _isEquipMenuDone = false;
    stateMachine().goToState<StateReceiveTrinketPresentation>(_dialog->itemReward);
  } else if (_dialog && _dialog->challenge) {
    presentChallenge();
  } else {
    moveOn();
  }
}

void StateDialogInterlude::presentChallenge() {
  stateMachine().goToState<StateReceiveChallengePresentation>(_dialog->challenge);
}

void StateDialogInterlude::moveOn() {
  fire(E_UIEvent::RightWallEnterRequested);
  Transition::singleton()->exit();
  if (Profile::singleton()->isTesting()) _isCurtainRaised = true;
}

void StateReceiveChallengePresentation::onEnter(const EventArgs& args) {
  const auto* challenge = args.find<const Challenge*>();
  _challenge = challenge ? *challenge : nullptr;
  Control::setActionSet("QuestConfirm");
}

void StateReceiveChallengePresentation::start() {
  fire(E_GameEvent::EGE_ReceiveChallengeRequested, ReceiveChallengeRequestedData{_challenge});
}

void StateReceiveTrinketPresentation::onEnter(const EventArgs& args) {
  _trinket = std::make_shared<ItemInstance>(args.get<const ItemDefinition*>(),
                                            std::vector<const BonusProperty*>{}, 0);
  Control::setActionSet("EquipMenu");
}

void StateReceiveTrinketPresentation::start() {
  fire(E_GameEvent::EGE_LootRecieved,
       LootRecievedData{.item = _trinket, .source = E_LootReceivedSources::DialogueReward});
}

}  // namespace N_game
