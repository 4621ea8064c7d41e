#include "monsters/projectiles/ProjectileController.h"

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "engine/draw/ParticleEmitter.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroBase.h"
#include "physics/world/ColliderSpace.h"
#include "physics/world/EnginePhysicsObject.h"
#include "presentation/effects/ParticleMan.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

using engine::Vec3;

const engine::Registered<ProjectileController> registered{"ProjectileController"};

// Units below the ceiling. A projectile up there is given up unless the hero is higher still.
constexpr float loftyBand = 70;

BoardActor* actorAt(const engine::SceneObject& object) {
  BoardActor* actor = object.getInChildren<BoardActor>();
  return actor ? actor : object.getInParents<BoardActor>();
}

}  // namespace

void ProjectileController::describe(engine::Describe<ProjectileController>& type) {
  using Self = ProjectileController;
  type.base<engine::Component>()
      .field("epo", &Self::_epo)
      .required("speed", &Self::_speed)
      .field("shouldDestroyOutsideWorld", &Self::_shouldDestroyOutsideWorld)
      .field("shouldDestroyOnCollisionWith", &Self::_shouldDestroyOnCollisionWith)
      .field("shouldRotateToFaceDirection", &Self::_shouldRotateToFaceDirection)
      .field("flipIfDirectionIsLeft", &Self::_flipIfDirectionIsLeft)
      .field("destroyGOToSpawn", &Self::_destroyGOToSpawn)
      .field("ParticlesToDisableOnCollision", &Self::_particlesToDisableOnCollision);
}

void ProjectileController::onStart() {
  _events.join<&ProjectileController::onSnowballCleared>(E_GameEvent::EGE_HeroSnowballCleared,
                                                         this);
  _boardActor = object().get<BoardActor>();
  if (!_epo) _epo = object().get<EnginePhysicsObject>();
  if (!_epo) return;
  _epo->applyCentralImpulse(object().worldRotation() * Vec3(_speed, 0, 0));
  _epo->addCollisionListener(
      EnginePhysicsObject::CollisionDelegate::to<&ProjectileController::onCollision>(this));
}

void ProjectileController::onDestroyed() {
  if (_boardActor) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorRemoved, ActorRemovedData{_boardActor});
  }
  if (!_epo) return;
  _epo->removeCollisionListener(
      EnginePhysicsObject::CollisionDelegate::to<&ProjectileController::onCollision>(this));
}

// --- Its flight

void ProjectileController::onFrame(float) {
  if (needsDestroy()) return end();
  if (_shouldDestroyOutsideWorld && isOutsideWorld(object().worldPosition()))
    _traveledOutsideWorld = true;
  if (_shouldRotateToFaceDirection) faceDirection();
}

void ProjectileController::end() {
  showEnd(_destroyGOToSpawn, object());
  object().destroy();
}

void ProjectileController::showEnd(const engine::Template* effect,
                                   const engine::SceneObject& thrown) {
  const Vec3 position = thrown.worldPosition();
  if (effect) {
    engine::current().instantiate(*effect, position, thrown.worldRotation());
  } else if (const ParticleMan* effects = ParticleMan::singleton()) {
    if (const auto* common = effects->getProjectileCollisionParticlePrefab()) {
      effects->spawnVfx(*common, position);
    }
  }
}

bool ProjectileController::isOutsideWorld(const Vec3& position) {
  if (position.y < SimParams::finaleFloorY()) return true;
  const HeroBase* hero = ObjectMan::getHeroBase();
  if (position.y > SimParams::ceilingY() - loftyBand && hero &&
      hero->object().worldPosition().y < position.y) {
    return true;
  }
  return std::abs(position.x) > std::abs(SimParams::wallDistance());
}

void ProjectileController::faceDirection() {
  const Vec3 velocity = _epo ? _epo->getLinearVelocity() : Vec3(0);
  if (glm::dot(velocity, velocity) < 1e-10f) return;
  object().setWorldRotation(engine::turned(glm::degrees(std::atan2(velocity.y, velocity.x))));
  if (!_flipIfDirectionIsLeft) return;
  const Vec3 scale = object().scale();
  if (velocity.x < 0) {
    if (scale.x > 0) object().setScale({1, -1, 1});
  } else if (scale.x < 0 || scale.y < 0) {
    object().setScale({1, 1, 1});
  }
}

// --- What it meets

void ProjectileController::onCollision(const CollisionInfo& info) {
  if (const EnginePhysicsObject* other = info.other.get()) {
    if (const BoardActor* actor = actorAt(other->object())) {
      if (!actor->shouldTriggerProjectiles()) return;
      if (actor->hero()) _attachedToHero = true;
    }
    if (_particlesToDisableOnCollision) _particlesToDisableOnCollision->stop();
    if (ListEx::Contains(_shouldDestroyOnCollisionWith, other->collisionGroup())) {
      _hitDestroyOnCollisionTarget = true;
    }
  }
  handleCollision(info);
  if (_boardActor) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ProjectileHasCollided,
                                   ProjectileHasCollidedData{_boardActor});
  }
}

bool ProjectileController::isPositionInsideCollider(const Vec3& position) const {
  const engine::Collider* collider = _epo ? _epo->collider() : object().get<engine::Collider>();
  return collider && ColliderSpace::touches(*collider, position, 1);
}

}  // namespace N_game
