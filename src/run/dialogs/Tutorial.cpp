#include "run/dialogs/Tutorial.h"

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/Standing.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/items/FindForetold.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequencer.h"
#include "run/dialogs/LastShot.h"
#include "run/dialogs/LessonStrip.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

const engine::Registered<Tutorial> registered{"Tutorial"};

using N_extensions::ListEx;

bool isAnyOr(int wanted, int value) { return wanted == Tutorial::any || wanted == value; }
bool hasShotLimit(const PegState* peg) { return peg->definition()->mostLostPerShot < 100; }
bool isBottle(const PegState* peg) { return peg->definition()->needsRandomPotionModelPrefab; }
bool isStanding(const PegState* peg) { return stands(*peg); }
bool isGray(const PegState* peg) {  // it has paid
  return peg->definition()->returnsEachRound && peg->defeatValue() == 0;
}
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
      .field("goldAtLeast", &Self::_goldAtLeast)
      .field("withApplause", &Self::_withApplause)
      .field("healthAtMost", &Self::_healthAtMost)
      .field("withBottles", &Self::_withBottles)
      .field("withOneMonsterLeft", &Self::_withOneMonsterLeft)
      .field("afterCardboardSaved", &Self::_afterCardboardSaved)
      .field("withFindsForetold", &Self::_withFindsForetold)
      .field("withShotLimit", &Self::_withShotLimit)
      .field("grayPegsAtLeast", &Self::_grayPegsAtLeast)
      .field("dialogID", &Self::_dialogID)
      .field("strip", &Self::_strip)
      .field("doneBy", &Self::_doneBy)
      .field("isNoNewsOnceDone", &Self::_isNoNewsOnceDone)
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
  if (_isNoNewsOnceDone) _deeds.join<&Tutorial::onDone>(_doneBy, this);
}

void Tutorial::onDisabled() {
  _starts.leave();
  _deeds.leave();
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
  const bool isNormal = run && profile.activeRunType() == E_RunType::Normal;
  return (!_isDemoOnly || GameParams::isDemoMode()) && (!_normalRunsOnly || isNormal) &&
         !ListEx::Contains(_deviceIgnoreList, Control::getLastActiveDevice()) &&
         _isFirstRunTutorial == profile.needsHeroTutorial(profile.heroType());
}

bool Tutorial::isItsMoment() const {
  // How to fight is no news to whoever has just won.
  const bool isOfFighting =
      _type == E_TutorialType::RoundStart || _type == E_TutorialType::BuffActive;
  if (isOfFighting && ObjectMan::hasDefeatedRequiredEnemies()) return false;
  if (!_strip.empty() && (!LessonStrip::singleton() || LessonStrip::singleton()->isShown())) {
    return false;  // one at a time
  }
  const Profile& profile = *Profile::singleton();
  const HeroState* hero = ObjectMan::getHeroState();
  if (profile.loot() < _goldAtLeast || (_withApplause && !profile.hasUnlockedScarab()))
    return false;
  if (hero && hero->health() > hero->maxHealth() * _healthAtMost) return false;
  if (_withBottles && std::ranges::none_of(ObjectMan::getPegs(), isBottle)) return false;
  if (_withFindsForetold && !mayNextShotWin()) return false;
  if (_withShotLimit && std::ranges::none_of(ObjectMan::getPegs(), hasShotLimit)) return false;
  if (std::ranges::count_if(ObjectMan::getPegs(), isGray) < _grayPegsAtLeast) return false;
  if (_withOneMonsterLeft && std::ranges::count_if(ObjectMan::getPegs(), isStanding) != 1)
    return false;
  if (_afterCardboardSaved && LastShot::savedByCardboard <= 0) return false;
  const int depth = profile.getCurrentDepth();
  return isAnyOr(_levelIndex, profile.getCurrentLevelIndex()) &&
         isAnyOr(_roundIndex, profile.getCurrentRoundIndex()) &&
         isAnyOrLess(_minRunCount, profile.runCount()) &&
         isAnyOrLess(_boardsWithoutSkillUse, profile.boardsWithoutSkillUse()) &&
         (_validIfDeeperThanTargetDepth ? isAnyOrLess(_depth, depth) : isAnyOr(_depth, depth));
}

// Monsters have abilities, too.
void Tutorial::onDone(const EventArgs& args) {
  const auto* use = args.find<AbilityUsedData>();
  if (use && use->user != ObjectMan::getHeroActor()) return;
  Profile& profile = *Profile::singleton();
  if (!profile.hasWitnessedTutorial(object().name())) profile.witnessTutorial(object().name());
}

// --- Its dialog

bool Tutorial::play(const BuffDefinition* buffDef) {
  if (!_strip.empty()) {
    if (!_skipProfileTracking) Profile::singleton()->witnessTutorial(object().name());
    LessonStrip::singleton()->show(_strip, _doneBy, _type == E_TutorialType::AfterExitsPresented);
    return false;
  }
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
