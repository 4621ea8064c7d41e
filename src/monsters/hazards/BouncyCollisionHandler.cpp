#include "monsters/hazards/BouncyCollisionHandler.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/buffs/BuffEvents.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<BouncyCollisionHandler> registered{"BouncyCollisionHandler"};

// Whether the buff turns this peg to stone.
template <class Data>
bool petrifies(const Data& buff, const PegState* peg) {
  return peg && buff.target == peg->boardActor() && buff.definition &&
         buff.definition->hasType(BuffDefinition::E_Type::Petrified);
}

bool isSwitchedOffByRule() { return RuleMan::any(&RuleDefinition::disableWebbedVelocityEffect); }

}  // namespace

void BouncyCollisionHandler::describe(engine::Describe<BouncyCollisionHandler>& type) {
  using Self = BouncyCollisionHandler;
  type.base<engine::Component>()
      .field("type", &Self::_type)
      .required("impulseMagnitude", &Self::_impulseMagnitude)
      .field("shouldCheckWebbedRules", &Self::_shouldCheckWebbedRules);
}

void BouncyCollisionHandler::onCreated() {
  using Self = BouncyCollisionHandler;
  _events.join<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
  _events.join<&Self::onBuffApplied>(E_GameEvent::EGE_BuffApplied, this);
  _events.join<&Self::onBuffRemoved>(E_GameEvent::EGE_BuffRemoved, this);
  if (_shouldCheckWebbedRules && isSwitchedOffByRule()) return;
  if (auto* physics = object().get<EnginePhysicsObject>()) {
    physics->addCollisionListener(
        EnginePhysicsObject::CollisionDelegate::to<&Self::onCollision>(this));
  }
}

void BouncyCollisionHandler::onStart() { _pegState = object().getInParents<PegState>(); }

void BouncyCollisionHandler::onDestroyed() {
  if (auto* physics = object().get<EnginePhysicsObject>()) {
    physics->removeCollisionListener(
        EnginePhysicsObject::CollisionDelegate::to<&BouncyCollisionHandler::onCollision>(this));
  }
}

void BouncyCollisionHandler::onCollision(const CollisionInfo& collision) {
  EnginePhysicsObject* other = collision.other.get();
  if (!other || other->shouldIgnoreBouncyCollisionHandler() || _isPegDead || _isDisabledByPetrify) {
    return;
  }
  const engine::Vec3 direction = _type == E_Type::TowardsNormal
                                     ? -collision.contact.normal
                                     : engine::directionOf(other->getLinearVelocity());
  other->resetVelocity();
  other->applyCentralImpulse(direction * _impulseMagnitude);
}

void BouncyCollisionHandler::onPegDefeated(const PegDefeatedData& defeat) {
  if (_pegState && defeat.pegIndex == _pegState->index()) _isPegDead = true;
}

void BouncyCollisionHandler::onBuffApplied(const BuffAppliedData& buff) {
  if (petrifies(buff, _pegState.get())) _isDisabledByPetrify = true;
}

void BouncyCollisionHandler::onBuffRemoved(const BuffRemovedData& buff) {
  if (petrifies(buff, _pegState.get())) _isDisabledByPetrify = false;
}

}  // namespace N_game
