#include "board/pegs/PegCollisionHandler.h"

#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroBase.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

const engine::Registered<PegCollisionHandler> registered{"PegCollisionHandler"};

bool isWithHero(const CollisionInfo& collision) {
  const BoardActor* other = BoardActor::getOtherActor(collision);
  return other && other->hero();
}

}  // namespace

void PegCollisionHandler::onCreated() {
  _physics = object().get<EnginePhysicsObject>();
  if (!_physics) return;
  using Self = PegCollisionHandler;
  _physics->addCollisionListener(
      EnginePhysicsObject::CollisionDelegate::to<&Self::onCollision>(this));
  _physics->addOnEnterListener(EnginePhysicsObject::OnEnterDelegate::to<&Self::onEnter>(this));
  _physics->addOnExitListener(EnginePhysicsObject::OnExitDelegate::to<&Self::onExit>(this));
}

void PegCollisionHandler::onDestroyed() {
  if (!_physics) return;
  using Self = PegCollisionHandler;
  _physics->removeCollisionListener(
      EnginePhysicsObject::CollisionDelegate::to<&Self::onCollision>(this));
  _physics->removeOnEnterListener(EnginePhysicsObject::OnEnterDelegate::to<&Self::onEnter>(this));
  _physics->removeOnExitListener(EnginePhysicsObject::OnExitDelegate::to<&Self::onExit>(this));
}

bool PegCollisionHandler::isDead() const { return _pegState && _pegState->health() <= 0; }

void PegCollisionHandler::onCollision(const CollisionInfo& collision) {
  if (isDead() && isWithHero(collision)) _pegState->trackCollision();
}

void PegCollisionHandler::onEnter(const CollisionInfo& collision) {
  if (!isDead() || !isWithHero(collision)) return;
  _isTouchingHeroWhileDead = true;
  _touchingDeadHeroTimer = 0;
}

void PegCollisionHandler::onExit(const CollisionPair& pair) {
  const HeroBase* hero = ObjectMan::getHeroBase();
  const EnginePhysicsObject* body = hero ? hero->physics() : nullptr;
  if (body && (pair.object0 == body || pair.object1 == body)) _isTouchingHeroWhileDead = false;
}

void PegCollisionHandler::onFrame(float dt) {
  if (!_isTouchingHeroWhileDead || !isDead()) return;
  _touchingDeadHeroTimer += dt;
  if (_touchingDeadHeroTimer > DEAD_HERO_TOUCH_TIME_OUT) freeHero();
}

// Clears the peg away. A hero who lies still gets a new body: the old one would go on resting on
// the peg.
void PegCollisionHandler::freeHero() {
  for (int i = 0; i < SimParams::maximumHeroCollisionsWithDeadPeg(); ++i) {
    _pegState->trackCollision();
  }
  HeroBase* hero = ObjectMan::getHeroBase();
  EnginePhysicsObject* body = hero ? hero->physics() : nullptr;
  if (!body || glm::length(body->getLinearVelocity()) >= 0.001f) return;
  body->setEnabled(false);
  body->setEnabled(true);
}

}  // namespace N_game
