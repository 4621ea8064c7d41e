#include "monsters/hazards/SuperbombController.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroState.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<SuperbombController> registered{"SuperbombController"};

constexpr float asLongAsItMay = 9999;
constexpr float moreThanAnybodyHas = 9999;

// Takes just the health that is left, since the number is shown. Where a rule softens blows, that
// isn't enough.
void killHero() {
  BoardActor& hero = *ObjectMan::getHeroActor();
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, -hero.health());
  if (hero.health() <= 0) return;
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, -moreThanAnybodyHas);
}

void stopFuseSound() {
  if (AudioMan* audio = AudioMan::singleton()) audio->stopBombFuseLoop();
}

}  // namespace

void SuperbombController::describe(engine::Describe<SuperbombController>& type) {
  using Self = SuperbombController;
  type.base<engine::Component>()
      .required("bombGO", &Self::_bombGO)
      .required("bombAnimator", &Self::_bombAnimator)
      .required("timeToExplodePerAct", &Self::_timeToExplodePerAct)
      .field("particlesToSpawnOnExplode", &Self::_particlesToSpawnOnExplode)
      .field("fuseBurnLoopAudioClip", &Self::_fuseBurnLoopAudioClip)
      .required("fuseBurnParticles", &Self::_fuseBurnParticles)
      .required("goldPotCheckCondition", &Self::_goldPotCheckCondition)
      .field("cameraDefaultZoomFudgeFactor", &Self::_cameraDefaultZoomFudgeFactor)
      .check<&Self::check>();
}

void SuperbombController::check(const engine::Value& where) const {
  const bool burns = std::all_of(_timeToExplodePerAct.begin(), _timeToExplodePerAct.end(),
                                 [](float seconds) { return seconds > 0; });
  if (_timeToExplodePerAct.empty() || !burns) where.fail("needs seconds above 0 for each act");
}

// --- Being there

void SuperbombController::onEnabled() {
  if (Profile::singleton()->isPractising()) return;
  readRules();
  if (!_active) return;
  arm();
  using Self = SuperbombController;
  using Event = E_GameEvent;
  _events.join<&Self::onBoardStart>(Event::EGE_BoardStart, this);
  _events.join<&Self::onRoundBeginning>(Event::EGE_RoundBeginning, this);
  _events.join<&Self::onFinalMonsterDefeated>(Event::EGE_FinalMonsterDefeated, this);
  _events.join<&Self::onFinishedLoadingBoard>(Event::EGE_FinishedLoadingActiveBoard, this);
  _events.join<&Self::onDemoRestart>(Event::EGE_DemoRestart, this);
}

void SuperbombController::onDisabled() {
  _events.leave();
  if (_active) stopFuseSound();  // or it would go on when the board is left
}

void SuperbombController::readRules() {
  if (RuleMan::any(&RuleDefinition::shouldEnableBomb)) _active = true;
  if (RuleMan::any(&RuleDefinition::shouldBombDetonateGold)) _shouldDetonateGold = true;
}

void SuperbombController::arm() {
  const Profile& profile = *Profile::singleton();
  _bombGO->setActive(true);
  setTimer(std::min(profile.getCurrentRoundIndex() != 0 ? profile.superbombTimer() : asLongAsItMay,
                    fullFuse()));
  _bombAnimator->setSpeed(0);
  AudioMan::singleton()->playBombFuseLoop(_fuseBurnLoopAudioClip, true);
}

float SuperbombController::fullFuse() const {
  const int last = static_cast<int>(_timeToExplodePerAct.size()) - 1;
  return _timeToExplodePerAct[std::clamp(Profile::singleton()->currentWorldIndex(), 0, last)];
}

void SuperbombController::setTimer(float seconds) {
  _timer = seconds;
  Profile::singleton()->setBombTimer(seconds);
  setPlaybackTime();
}

void SuperbombController::setPlaybackTime() {
  _bombAnimator->setNumber("PlaybackTime", 1 - _timer / _timeToExplodePerAct.front());
}

// --- Burning

void SuperbombController::onFrame(float time) {
  if (!_active) return;
  if (_timer > 0 && _countingDown) burn(time);
  if (_readyForGoldBoom && CameraController::isCameraAtDefaultZoom(_cameraDefaultZoomFudgeFactor)) {
    _readyForGoldBoom = false;
    putOut();
    trigger("GoldpotExplode");
  }
}

void SuperbombController::burn(float time) {
  setTimer(_timer - SimulationTime::getDeltaSimulationTimeIgnoringFastForward(time));
  if (_timer <= 0 && ObjectMan::getHeroActor()) explode();
}

void SuperbombController::explode() {
  killHero();
  if (_particlesToSpawnOnExplode) {
    engine::current().instantiate(*_particlesToSpawnOnExplode, _bombGO->worldPosition(),
                                  engine::noRotation);
  }
  putOut();
  trigger("HeroExplode");
}

void SuperbombController::trigger(const char* animation) {
  _bombAnimator->setSpeed(1);
  _bombAnimator->setTrigger(animation);
}

void SuperbombController::explodeGoldPots() {
  BoardActor* hero = ObjectMan::getHeroActor();
  const ObjectMan::Lock lock;
  for (const PegState* peg : ObjectMan::getPegs()) {
    BoardActor* actor = peg->boardActor();
    BoardEventContext context;
    context.set("OTHER", engine::Ref<BoardActor>(actor));
    if (!actor || !_goldPotCheckCondition->evaluate(context)) continue;
    actor->modifyHealth({.reason = E_HealthModificationReason::Ability,
                         .amount = -peg->health(),
                         .instigator = hero,
                         .source = hero,
                         .target = actor});
  }
}

// --- The board

void SuperbombController::onBoardStart() {
  _bombGO->setActive(true);
  _timer = fullFuse();
  setPlaybackTime();
}

void SuperbombController::onRoundBeginning() {
  if (_countingDown || _isDefused) return;
  _countingDown = true;
  _bombAnimator->setTrigger("StartFuse");
}

void SuperbombController::onFinalMonsterDefeated() {
  if (std::exchange(_isDefused, true)) return;
  _countingDown = false;
  _readyForGoldBoom = _shouldDetonateGold && _timer > 0;
  _timer = 0;
  Profile::singleton()->setBombTimer(0);
  if (!_readyForGoldBoom) putOut();
}

void SuperbombController::putOut() {
  _fuseBurnParticles->setActive(false);
  stopFuseSound();
}

void SuperbombController::onFinishedLoadingBoard() {
  _timer = Profile::singleton()->superbombTimer();
  setPlaybackTime();
  if (_timer > 0) return;
  _bombGO->setActive(false);
  stopFuseSound();
}

void SuperbombController::onDemoRestart() { stopFuseSound(); }

}  // namespace N_game
