#include "monsters/hazards/PerchingController.h"

#include "app/events/E_GameEvent.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Log.h"
#include "physics/world/SimulationTime.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

constexpr float outOfSight = 65;  // from there on nobody waits for it
constexpr const char* agitated = "scarab-activated-loop";

}  // namespace

void PerchingController::describe(engine::Describe<PerchingController>& type) {
  type.base<engine::Component>()
      .required("animator", &PerchingController::_animator)
      .required("speed", &PerchingController::_speed)
      .field("flySound", &PerchingController::_flySound)
      .check<&PerchingController::check>();
}

// The next round waits until it has flown to its new place.
void PerchingController::check(const engine::Value& where) const {
  if (_speed <= 0) where.fail("it would never arrive: the speed must be above 0");
  if (_animator && !_animator->definition()->clipOf(agitated)) {
    where.fail("it would never take off: its animator needs the state \"" + std::string(agitated) +
               "\"");
  }
}

void PerchingController::onStart() {
  using Self = PerchingController;
  _events.join<&Self::onPegTallyPublished>(E_GameEvent::EGE_PegTallyPublished, this);
  _events.join<&Self::leaveBoard>(E_GameEvent::EGE_HeroReachedFinalePlatform, this);
  _events.join<&Self::leaveBoard>(E_GameEvent::EGE_ExitsRequested, this);
  _events.join<&Self::onScarabTriggered>(E_GameEvent::EGE_ScarabTriggered, this);
  _events.join<&Self::onDemoRestart>(E_GameEvent::EGE_DemoRestart, this);
}

// --- Each frame

void PerchingController::process(float deltaTime) {
  if (_demoRestarting) return;
  if (_animator) _animator->setSpeed(SimulationTime::getSimulationSpeed());
  idle(deltaTime);
  if (isFinal(_state) && _state != E_State::ES_Exiting) return;
  if (_targetPegIndex == nowhere && _state != E_State::ES_Exiting) findTarget();
  switch (_state) {
    case E_State::ES_GetToInitialPeg:
      return appear();
    case E_State::ES_Flying:
      return fly(deltaTime);
    case E_State::ES_Landed:
      return sit();
    case E_State::ES_Exiting:
      return flyAway(deltaTime);
    case E_State::ES_ManuallyAgitated:
      return goOnOnceAgitated(E_State::ES_Flying);
    case E_State::ES_MaximallyAgitated:
      return goOnOnceAgitated(E_State::ES_Exiting);
    default:
      return;
  }
}

void PerchingController::appear() {
  const PegState* peg = perch();
  if (!peg) return setTargetPegIndex(nowhere);
  object().setWorldPosition(peg->object().worldPosition());
  land();
}

void PerchingController::fly(float deltaTime) {
  const PegState* peg = perch();
  if (!peg) return setTargetPegIndex(nowhere);
  const engine::Vec3 way = peg->object().worldPosition() - object().worldPosition();
  const engine::Vec3 velocity = engine::directionOf(way) * _speed;
  object().setWorldPosition(object().worldPosition() + velocity * deltaTime);
  turnToward(velocity);
  if (_speed * deltaTime < glm::length(way)) return;
  land();
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameScarabFlightCompleted);
}

void PerchingController::land() {
  turnToward(engine::Vec3(0));
  setState(E_State::ES_Landed);
  setTrigger("LANDING");
}

void PerchingController::sit() {
  const PegState* peg = perch();
  if (!peg) return setTargetPegIndex(nowhere);
  object().setWorldPosition(peg->object().worldPosition());
}

void PerchingController::flyAway(float deltaTime) {
  object().setWorldPosition(object().worldPosition() + engine::Vec3(0, _speed * deltaTime, 0));
  if (_hasAnnouncedExitCompletion || object().worldPosition().y <= outOfSight) return;
  _hasAnnouncedExitCompletion = true;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameScarabFlightCompleted);
}

void PerchingController::goOnOnceAgitated(E_State next) {
  if (_animator && _animator->isIn(agitated)) setState(next);
}

// --- Its perch

void PerchingController::findTarget() {
  int found = std::exchange(_savedPerchIndex, nowhere);
  if (found == nowhere) found = choosePerch(_previousPerchIndex);
  if (found == nowhere) {
    const PegState* last = ObjectMan::getPeg(_previousPerchIndex);
    if (last && last->health() > 0 && !last->isCurrentScarabTarget()) found = _previousPerchIndex;
  }
  if (found == nowhere) return setState(E_State::ES_Exiting);
  setTargetPegIndex(found);
  _previousPerchIndex = found;
}

PegState* PerchingController::perch() const { return ObjectMan::getPeg(_targetPegIndex); }

bool PerchingController::isPerch(const ActorHealthModifiedData& change) const {
  const PegState* peg = change.target ? change.target->peg() : nullptr;
  return peg && _targetPegIndex != nowhere && peg->index() == _targetPegIndex;
}

// --- States

void PerchingController::setState(E_State newState) {
  if (newState == _state || isFinal(_state)) return;
  _state = newState;
  switch (newState) {
    case E_State::ES_Flying:
      takeOff();
      return ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameScarabFlightStarted);
    case E_State::ES_Exiting:
      return takeOff();
    case E_State::ES_Agitated:
      return beHit();
    case E_State::ES_MaximallyAgitated:
      if (!_animator) return engine::log().warning("Null Scarab");
      return setTrigger("PREPARE_TO_FLY");
    case E_State::ES_ManuallyAgitated:
      return setTrigger("PREPARE_TO_FLY");
    default:
      return;
  }
}

void PerchingController::takeOff() {
  setTargetPegIndex(nowhere);
  setTrigger("FLYING");
  if (AudioMan* audio = AudioMan::singleton()) audio->playSFXClip(_flySound);
}

void PerchingController::leaveBoard() {
  if (_state == E_State::ES_Flying || _state == E_State::ES_ManuallyAgitated) return;
  setState(_state == E_State::ES_Agitated ? E_State::ES_Exiting : E_State::ES_MaximallyAgitated);
}

void PerchingController::setTrigger(const char* trigger) {
  if (_animator) _animator->setTrigger(trigger);
}

}  // namespace N_game
