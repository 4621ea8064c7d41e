#include "heroes/stuck/ExitRoomJitter.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "engine/objects/Template.h"
#include "heroes/HeroBase.h"
#include "heroes/WebbedCollisionHelper.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/stuck/FreePlace.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

const engine::Registered<ExitRoomJitter> registered{"ExitRoomJitter"};

constexpr int mostStrength = 3;                 // of pushes, or it would only fly from wall to wall
constexpr float secondsWithoutWayAside = 2.5f;  // at the doors, until it is pushed aside

// Counts while something rests; true once that has lasted too long.
bool restsTooLong(float& timer, float moved, float least, float limit, float time) {
  timer = std::abs(moved) < least ? timer + time : 0;
  return timer > limit;
}

}  // namespace

void ExitRoomJitter::describe(engine::Describe<ExitRoomJitter>& type) {
  using Self = ExitRoomJitter;
  type.base<engine::Component>()
      .required("physics", &Self::_physics)
      .field("webbedHelper", &Self::_webbedHelper)
      .field("boostCallout", &Self::_boostCallout)
      .field("direction", &Self::_direction)
      .required("impulseStrength", &Self::_impulseStrength)
      .field("boostSpeed", &Self::_boostSpeed)
      .field("secondsUntilFreed", &Self::_secondsUntilFreed)
      .field("secondsUntilFreedAtDoors", &Self::_secondsUntilFreedAtDoors);
}

void ExitRoomJitter::onEnabled() {
  using Self = ExitRoomJitter;
  _events.join<&Self::onHeroLaunchStarted>(E_GameEvent::EGE_HeroLaunchStarted, this);
  _events.join<&Self::onExitsRequested>(E_GameEvent::EGE_ExitsRequested, this);
  _events.join<&Self::reset>(E_GameEvent::EGE_HeroReachedExit, this);
  _events.join<&Self::reset>(E_GameEvent::EGE_HeroReachedFloor, this);
  _events.join<&Self::reset>(E_GameEvent::EGE_HeroReachedFinalePlatform, this);
}

void ExitRoomJitter::onHeroLaunchStarted() {
  _lastFramePosition = object().worldPosition();
  _isTrackingHeroMovement = true;
}

void ExitRoomJitter::reset() {
  _timeSinceSubstantialHorizontalMovement = _timeSinceSubstantialVerticalMovement = 0;
  _onSpot = _nearby = _inColumn = _inRow = {};
  _boosts = 0;
  _isTrackingHeroMovement = _isExitRound = false;
}

void ExitRoomJitter::onFrame(float time) {
  if (!_isTrackingHeroMovement || !_physics->isEnabled()) return;
  const float passed = SimulationTime::getDeltaSimulationTime(time);
  const engine::Vec3 place = object().worldPosition();
  const engine::Vec3 moved = place - std::exchange(_lastFramePosition, place);
  float limit = _isExitRound ? _secondsUntilFreedAtDoors : _secondsUntilFreed;
  if (_boosts > 0) limit /= 2;  // it was stuck before, and may be again
  const bool rests =
      restsTooLong(_timeSinceSubstantialVerticalMovement, moved.y, 0.01f, limit, passed);
  // Between pegs that push it to and fro it is never quite at rest.
  const bool trembles = _onSpot.isTooLong(place, 1, limit, passed);
  // Between a bumper and a wall it may even go fast. Each hit holds the play for a moment, so real
  // time counts meanwhile.
  const bool isHit = SimulationTime::slowedBy() == SimulationTime::hitStop;
  const bool rattles = _nearby.isTooLong(place, 8, 2 * limit, isHit ? time : passed);
  // It may go up and down over a bumper for ever, or through a trapdoor that lies under its own way
  // out.
  const bool fallsRound = _inColumn.isTooLong({place.x, 0, 0}, 5, 3 * limit, passed);
  // It may circle in a corner of the board, or be tossed to and fro by two bumpers.
  const bool circles = _inRow.isTooLong({0, place.y, 0}, 25, 4 * limit, passed);
  if (rests || trembles || rattles || fallsRound || circles) {
    free();
    _timeSinceSubstantialHorizontalMovement = _timeSinceSubstantialVerticalMovement = 0;
    _onSpot = _nearby = _inColumn = _inRow = {};
  }
  if (_isExitRound && restsTooLong(_timeSinceSubstantialHorizontalMovement, moved.x, 0.0001f,
                                   secondsWithoutWayAside, passed)) {
    jitter();
    _timeSinceSubstantialHorizontalMovement = 0;
  }
}

bool ExitRoomJitter::Stay::isTooLong(const engine::Vec3& place, float reach, float limit,
                                     float passed) {
  if (glm::distance(place, around) > reach) {
    around = place;
    time = 0;
  }
  time += passed;
  return time > limit;
}

// Pushes to the other side each time, and harder: what has thrown the hero back once would do so
// for ever.
void ExitRoomJitter::free() {
  boost();
  jitter();
  const int strength = std::min(_boosts, mostStrength);
  const float further = static_cast<float>(_boosts % 2 ? -strength - 1 : strength);
  _physics->applyCentralImpulse(_direction * _impulseStrength * further);
  ++_boosts;
}

void ExitRoomJitter::jitter() { _physics->applyCentralImpulse(_direction * _impulseStrength); }

void ExitRoomJitter::stripWebs() const {
  if (!_webbedHelper || !_webbedHelper->hasWebbedBuff()) return;
  BuffMan::removeBuff({.definition = _webbedHelper->webbedBuffDefinition(),
                       .shouldRemoveAllStacks = true,
                       .target = ObjectMan::getHeroActor()});
}

void ExitRoomJitter::boost() {
  BoardActor* hero = ObjectMan::getHeroActor();
  CalloutMan::spawnCallout(_boostCallout, hero, "");
  stripWebs();
  // A blind hero doesn't clear pegs away, and might stay stuck between them for ever.
  if (_boosts > 0) BuffMan::handleImmunityApplied(*hero, BuffDefinition::E_Type::Blind);
  engine::Vec3 velocity = _physics->getLinearVelocity();
  velocity.y = _boostSpeed * (1 + 0.4f * static_cast<float>(std::min(_boosts, mostStrength)));
  const engine::Vec3 place = object().worldPosition();
  object().setWorldPosition(findFreePlace(place, ObjectMan::getHeroBase()->radius()));
  _physics->forceRecreateInternalState();
  _physics->setLinearVelocity(velocity);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroStuckBoostTriggered);
}

}  // namespace N_game
