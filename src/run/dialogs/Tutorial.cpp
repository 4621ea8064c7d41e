#include "run/dialogs/Tutorial.h"

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffDefinition.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequencer.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<Tutorial> registered{"Tutorial"};

using N_extensions::ListEx;

bool isAnyOr(int wanted, int value) { return wanted == Tutorial::any || wanted == value; }
bool isAnyOrLess(int wanted, int value) { return wanted == Tutorial::any || wanted <= value; }

}  // namespace

void Tutorial::describe(engine::Describe<Tutorial>& type) {
  using Self = Tutorial;
  type.base<engine::Component>()
      .field("type", &Self::_type)
      .field("levelIndex", &Self::_levelIndex)
      .field("roundIndex", &Self::_roundIndex)
      .field("depth", &Self::_depth)
      .field("validIfDeeperThanTargetDepth", &Self::_validIfDeeperThanTargetDepth)
      .field("minRunCount", &Self::_minRunCount)
      .field("boardsWithoutSkillUse", &Self::_boardsWithoutSkillUse)
      .field("heroConstraint", &Self::_heroConstraint)
      .field("buffDefs", &Self::_buffDefs)
      .field("requiresBuffOnHero", &Self::_requiresBuffOnHero)
      .field("deviceIgnoreList", &Self::_deviceIgnoreList)
      .field("dialogID", &Self::_dialogID)
      .field("isFirstRunTutorial", &Self::_isFirstRunTutorial)
      .field("isDemoOnly", &Self::_isDemoOnly)
      .field("checkForContinuation", &Self::_checkForContinuation)
      .field("normalRunsOnly", &Self::_normalRunsOnly)
      .field("restartDemo", &Self::_restartDemo)
      .field("skipProfileTracking", &Self::_skipProfileTracking);
}

void Tutorial::onEnabled() {
  _starts.join<&Tutorial::onDialogStarted>(E_GameEvent::EGE_DialogSequenceStarted, this);
  _ends.leave();
  _ends.join<&Tutorial::onDialogCompleted>(E_GameEvent::EGE_DialogSequenceComplete, this);
}

void Tutorial::onDisabled() {
  _starts.leave();
  if (!_isActive) _ends.leave();
}

// --- Its moment

bool Tutorial::answers(const TutorialRequestedData& request, E_Hero hero) const {
  const auto isWitnessed = [&] {
    return !request.ignoreHasWitnessedCheck &&
           Profile::singleton()->hasWitnessedTutorial(object().name());
  };
  return request.previous != this && object().isActiveInScene() && _type == request.type &&
         isItsRun() && !isWitnessed() && isItsMoment() &&
         (_heroConstraint == E_Hero::EH_INVALID || _heroConstraint == hero) &&
         (_buffDefs.empty() || ListEx::Contains(_buffDefs, request.buffDef)) &&
         (request.buffOnHero || !_requiresBuffOnHero);
}

bool Tutorial::isItsRun() const {
  const Profile& profile = *Profile::singleton();
  const RunDetails* run = profile.activeRunDetails();
  const bool isNormal = run && profile.isNormalRun();
  return (!_isDemoOnly || GameParams::isDemoMode()) && (!_normalRunsOnly || isNormal) &&
         !ListEx::Contains(_deviceIgnoreList, Control::getLastActiveDevice()) &&
         _isFirstRunTutorial == profile.needsHeroTutorial(profile.heroType());
}

bool Tutorial::isItsMoment() const {
  // Lessons on fighting come too late once the monsters have fallen.
  const bool isOfFighting =
      _type == E_TutorialType::RoundStart || _type == E_TutorialType::BuffActive;
  if (isOfFighting && ObjectMan::hasDefeatedRequiredEnemies()) return false;
  // If its dialog may not be heard now, the next lesson has its turn.
  const bool isForbidden =
      !_dialogID.empty() && !DialogSequenceDatabase::getAllowedDialogSequenceById(_dialogID);
  if (isForbidden) return false;
  const Profile& profile = *Profile::singleton();
  const int depth = profile.getCurrentDepth();
  return isAnyOr(_levelIndex, profile.getCurrentLevelIndex()) &&
         isAnyOr(_roundIndex, profile.getCurrentRoundIndex()) &&
         isAnyOrLess(_minRunCount, profile.runCount()) &&
         isAnyOrLess(_boardsWithoutSkillUse, profile.boardsWithoutSkillUse()) &&
         (_validIfDeeperThanTargetDepth ? isAnyOrLess(_depth, depth) : isAnyOr(_depth, depth));
}

// --- Its dialog

bool Tutorial::play(const BuffDefinition* buffDef) {
  _triggeringBuffDef = buffDef;
  _expectedDialog = DialogSequenceDatabase::getAllowedDialogSequenceById(_dialogID);
  const DialogSequencer* sequencer = DialogSequencer::singleton();
  if (_expectedDialog &&
      (_expectedDialog->dialogEntries.empty() || !sequencer || sequencer->isPlaying())) {
    _expectedDialog = nullptr;
  }
  if (!_expectedDialog) return false;
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_DialogSequenceStartRequested,
      DialogSequenceStartRequestedData{_expectedDialog, _checkForContinuation});
  return true;
}

void Tutorial::onDialogStarted(const DialogStartedData& started) {
  if (!_expectedDialog || started.dialogSequence != _expectedDialog) return;
  _expectedDialog = nullptr;
  if (!_skipProfileTracking) Profile::singleton()->witnessTutorial(object().name());
  if (_restartDemo) Control::setActionSet("QuestConfirm");
  _isActive = true;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TutorialOpened);
}

void Tutorial::onDialogCompleted() {
  if (!std::exchange(_isActive, false)) return;
  if (!isRunning()) _ends.leave();
  if (_restartDemo) {
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TutorialCompletedDemoOver);
  }
  if (_checkForContinuation) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_TutorialRequested,
                                   TutorialRequestedData{.type = _type,
                                                         .buffDef = _triggeringBuffDef,
                                                         .ignoreHasWitnessedCheck = true,
                                                         .previous = this});
    return;
  }
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TutorialCompleted);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_TutorialSequenceComplete,
                                 TutorialCompletedData{_dialogID});
}

}  // namespace N_game
