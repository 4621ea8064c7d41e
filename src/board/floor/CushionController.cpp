#include "board/floor/CushionController.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/ContactEvents.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroEvents.h"
#include "physics/world/EnginePhysicsHingeConstraint.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/SimParams.h"
#include "run/dialogs/DialogEvents.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<CushionController> registered{"CushionController"};

float easeInOut(float t) { return t <= 0.5f ? 2 * t * t : 1 - (2 - 2 * t) * (2 - 2 * t) / 2; }

}  // namespace

void CushionController::describe(engine::Describe<CushionController>& type) {
  using Self = CushionController;
  type.base<engine::Component>()
      .required("animator", &Self::_animator)
      .required("cushionRoot", &Self::_cushionRoot)
      .field("tassleConstraints", &Self::_tassleConstraints)
      .field("tassleObjects", &Self::_tassleObjects)
      .method("showCushion", &Self::showCushion)
      .method("lowerCushion", &Self::lowerCushion);
}

void CushionController::onEnabled() {
  _currentY = _startingY = object().worldPosition().y;
  if (!startsRaised()) lowerCushion();
  using Self = CushionController;
  _events.join<&Self::lowerCushion>(E_GameEvent::EGE_FinaleStarted, this);
  _events.join<&Self::lowerCushion>(E_GameEvent::EGE_ExitsRequested, this);
  _events.join<&Self::close>(E_GameEvent::EGE_PegTallyRequested, this);
  _events.join<&Self::onDialogEntry>(E_GameEvent::EGE_DialogEntryEvent, this);
  _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  _events.join<&Self::onActorPerformHit>(E_GameEvent::EGE_ActorPerformHit, this);
  _events.join<&Self::onHeroReachedFloor>(E_GameEvent::EGE_HeroReachedFloor, this);
}

void CushionController::onStart() { ObjectMan::registerCushion(&object()); }

bool CushionController::startsRaised() const {
  return !Profile::singleton()->isPractising() &&
         !RuleMan::any(&RuleDefinition::noCushion, RuleMan::Here);
}

void CushionController::onFrame(float time) {
  travel(SimulationTime::getDeltaSimulationTime(time) / SimParams::exitTraversalTime());
  const engine::Vec3 place = glm::mix(SimParams::exitStartPosition(), SimParams::exitEndPosition(),
                                      easeInOut(_parametricPosition));
  object().setWorldPosition(place + engine::Vec3(0, _currentY, 0));
}

// To and fro; what is left of a step at an end goes back.
void CushionController::travel(float step) {
  while (step > 0) {
    const float end = _parametricVelocity > 0 ? 1 : 0;
    const float moved = std::min(std::abs(end - _parametricPosition), step);
    _parametricPosition += _parametricVelocity * moved;
    step -= moved;
    if (step > 0) _parametricVelocity = -_parametricVelocity;
  }
}

void CushionController::onDialogEntry(const DialogEntryEventData& entry) {
  if (entry.eventID == "SpawnPracticeBoard") _currentY = _startingY;
}

void CushionController::onActorHealthModified(const ActorHealthModifiedData& change) {
  const bool isPegHurt = change.target && change.target->peg() && change.delta < 0;
  if (isPegHurt && change.instigator && change.instigator->hero()) open();
}

void CushionController::onActorPerformHit(const ActorPerformHitData& hit) {
  const bool isOther = hit.target && hit.target->tag() != E_ActorTag::Sprout;
  if (isOther && hit.source && hit.source->hero()) open();
}

// The cushion keeps moving, and may end up below a hero whom the spikes have hurt. It closes, so
// that it doesn't seem to have caught him.
void CushionController::onHeroReachedFloor(const HeroReachedFloorData& landing) {
  if (_isOpen && !landing.hitCushion) _animator->setTrigger("Close");
}

void CushionController::open() {
  if (_isOpen) return;
  _isOpen = true;
  _animator->setTrigger("Open");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_CushionOpened);
}

void CushionController::close() {
  if (!_isOpen) return;
  _isOpen = false;
  _animator->resetTrigger("Open");
  _animator->setTrigger("Close");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_CushionClosed);
}

void CushionController::showCushion(bool isDesiredVisible) {
  const auto setEnabled = [&](auto& components) {
    for (const auto& one : components) one->setEnabled(isDesiredVisible);
  };
  if (isDesiredVisible) {
    _cushionRoot->setActive(true);
    setEnabled(_tassleObjects);
    setEnabled(_tassleConstraints);
  } else {
    setEnabled(_tassleConstraints);
    setEnabled(_tassleObjects);
    _cushionRoot->setActive(false);
  }
}

}  // namespace N_game
