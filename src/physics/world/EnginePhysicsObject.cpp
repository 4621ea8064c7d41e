#include "physics/world/EnginePhysicsObject.h"

#include <btBulletDynamicsCommon.h>

#include "engine/data/Describe.h"
#include "engine/objects/SceneObject.h"
#include "engine/system/Log.h"
#include "physics/world/ConvexCollider.h"
#include "physics/world/EnginePhysicsWorld.h"
#include "physics/world/EngineTransformKinematicDriver.h"
#include "physics/world/PlaneCollider.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

using N_physics::PhysicsId;
using N_physics::PhysicsObject;

const engine::Registered<EnginePhysicsObject> registered{"EnginePhysicsObject"};

PhysicsId createBody(PhysicsId worldId, PhysicsObject::ConstructionInfo info,
                     const engine::Collider* collider, const engine::Vec3& scale) {
  if (const auto* sphere = dynamic_cast<const engine::SphereCollider*>(collider)) {
    info.radius = std::abs(scale.x) * sphere->radius();
    return PhysicsObject::createSphere(worldId, std::move(info));
  }
  if (const auto* box = dynamic_cast<const engine::BoxCollider*>(collider)) {
    info.halfLengths = glm::abs(scale) * box->size() * 0.5f;
    return PhysicsObject::createBlock(worldId, std::move(info));
  }
  if (const auto* hull = dynamic_cast<const ConvexCollider*>(collider)) {
    info.localHullPositions = hull->points();
    return PhysicsObject::createConvex(worldId, std::move(info));
  }
  if (const auto* plane = dynamic_cast<const PlaneCollider*>(collider)) {
    info.normal = plane->normal();
    info.distanceFromOrigin = plane->distanceFromOrigin();
    return PhysicsObject::createPlane(worldId, std::move(info));
  }
  engine::log().warning("EnginePhysicsObject doesn't know how to initialize this collider!");
  return N_physics::noPhysics;
}

}  // namespace

void EnginePhysicsObject::describe(engine::Describe<EnginePhysicsObject>& type) {
  using Self = EnginePhysicsObject;
  type.base<engine::Component>()
      .frameOrder(engine::FrameOrder::Bodies)
      .field("contextId", &Self::_contextId)
      .field("useDefaultPhysicsWorld", &Self::_useDefaultPhysicsWorld)
      .field("worldAliasOverride", &Self::_worldAliasOverride)
      .field("collisionGroup", &Self::_collisionGroup)
      .field("collisionMask", &Self::_collisionMask)
      .field("skipCollisionCallbacks", &Self::_skipCollisionCallbacks)
      .field("mass", &Self::_mass)
      .field("restitution", &Self::_restitution)
      .field("isKinematic", &Self::_isKinematic)
      .field("angularAllowance", &Self::_angularAllowance)
      .field("linearAllowance", &Self::_linearAllowance)
      .field("overrideGravity", &Self::_overrideGravity)
      .field("specificGravity", &Self::_specificGravity)
      .field("maximumSpeed", &Self::_maximumSpeed)
      .field("shouldIgnoreBouncyCollisionHandler", &Self::_shouldIgnoreBouncyCollisionHandler)
      .check<&Self::check>();
}

void EnginePhysicsObject::check(const engine::Value& where) const {
  if (_mass < 0) where.fail("the mass is below 0");
  if (_mass > 0 && _isKinematic) where.fail("what is kinematic gives way when it has a mass");
  if (_mass > 0 && object().get<PlaneCollider>()) where.fail("a plane can't have a mass");
  if (!_useDefaultPhysicsWorld && _worldAliasOverride.empty()) {
    where.fail("without the default world it needs a worldAliasOverride");
  }
}

void EnginePhysicsObject::onCreated() {
  _collider = object().get<engine::Collider>();
  if (!_collider) {
    engine::log().warning(
        "EnginePhysicsObject must have Collider/Convex Collider/Plane Collider on its Game Object");
    return destroy();
  }
  if (isEnabled()) tryCreatePhysics();
}

void EnginePhysicsObject::onFrame(float) {
  tryCreatePhysics();
  PhysicsObject* body = this->body();
  if (!body) return;
  body->setEnabled(isColliderEnabled());
  if (!body->isEnabled() || body->rigidBody().isStaticOrKinematicObject()) return;
  // Asleep it would swallow the next push, and hang where what it lay on is gone.
  body->rigidBody().activate();
  followBody(*body);
}

void EnginePhysicsObject::followBody(PhysicsObject& body) {
  object().setWorldPosition(body.getPosition());
  object().setWorldRotation(body.getRotation());
  if (_maximumSpeed <= 0.001f) return;
  const engine::Vec3 velocity = body.getLinearVelocity();
  const float speed = glm::length(velocity);
  if (speed > _maximumSpeed) body.setLinearVelocity(velocity * (_maximumSpeed / speed));
}

// --- The body

PhysicsObject* EnginePhysicsObject::body() const {
  PhysicsObject* body = _physicsObject.get();
  return body && body->world() ? body : nullptr;
}

PhysicsId EnginePhysicsObject::physicsObjectId() const {
  const PhysicsObject* body = this->body();
  return body ? body->id() : N_physics::noPhysics;
}

bool EnginePhysicsObject::isPhysicsEnabled() const {
  const PhysicsObject* body = this->body();
  return body && body->isEnabled();
}

PhysicsId EnginePhysicsObject::getPhysicsWorldId() const {
  return EnginePhysicsWorld::getPhysicsWorldId(_useDefaultPhysicsWorld
                                                   ? EnginePhysicsWorld::DefaultPhysicsWorldAlias()
                                                   : _worldAliasOverride);
}

void EnginePhysicsObject::tryCreatePhysics() {
  if (body()) return;
  tryFreePhysics();
  const PhysicsId worldId = getPhysicsWorldId();
  if (worldId == N_physics::noPhysics) return;
  _physicsObject = PhysicsObject::getObject(clonePhysicsObject(worldId));
}

void EnginePhysicsObject::tryFreePhysics() {
  if (_physicsObject) PhysicsObject::freeObject(*_physicsObject);
  _physicsObject = nullptr;
}

void EnginePhysicsObject::forceRecreateInternalState() {
  tryFreePhysics();
  tryCreatePhysics();
}

void EnginePhysicsObject::restart() {
  if (!isEnabled()) return;
  setEnabled(false);
  setEnabled(true);
}

// Every body is changed, walls and pegs included, and stays so when the rule is gone.
void EnginePhysicsObject::applyRuleDrivenRestitution() {
  using Rule = RuleDefinition;
  const float* restitution =
      RuleMan::last(&Rule::shouldOverrideHeroRestitution, &Rule::heroRestituationOverrideValue);
  if (restitution) _restitution = *restitution;
}

PhysicsId EnginePhysicsObject::createPhysicsObject(PhysicsId worldId, const engine::Vec3& position,
                                                   const engine::Quat& rotation) {
  applyRuleDrivenRestitution();
  PhysicsObject::ConstructionInfo info;
  info.position = position;
  info.rotation = rotation;
  info.collisionGroup = static_cast<std::int16_t>(_collisionGroup);
  info.collisionMask = generateCollisionMaskFromCollisionGroups(_collisionMask);
  info.mass = _mass;
  info.restitution = _restitution;
  info.angularFactor = _angularAllowance;
  info.linearFactor = _linearAllowance;
  info.isTrigger = isColliderTrigger();
  if (_isKinematic) {
    info.kinematicDriver = std::make_unique<EngineTransformKinematicDriver>(object());
  }
  const PhysicsId id = createBody(worldId, std::move(info), _collider.get(), object().scale());
  if (PhysicsObject* made = PhysicsObject::getObject(id)) {
    made->setSceneObject(this);
    if (_overrideGravity) made->setSpecificGravity(_specificGravity);
  }
  return id;
}

PhysicsId EnginePhysicsObject::clonePhysicsObject(PhysicsId worldId) {
  return clonePhysicsObject(worldId, object().worldPosition());
}

PhysicsId EnginePhysicsObject::clonePhysicsObject(PhysicsId worldId, const engine::Vec3& position) {
  return createPhysicsObject(worldId, position, object().worldRotation());
}

// --- What it does

void EnginePhysicsObject::resetVelocity() {
  if (auto* body = this->body()) body->resetVelocity();
}

engine::Vec3 EnginePhysicsObject::getLinearVelocity() const {
  const PhysicsObject* body = this->body();
  return body ? body->getLinearVelocity() : engine::Vec3(0);
}

void EnginePhysicsObject::setLinearVelocity(const engine::Vec3& velocity) {
  if (auto* body = this->body()) body->setLinearVelocity(velocity);
}

void EnginePhysicsObject::applyCentralImpulse(const engine::Vec3& impulse) {
  if (auto* body = this->body()) body->applyCentralImpulse(impulse);
}

void EnginePhysicsObject::applyTorqueImpulse(const engine::Vec3& impulse) {
  if (auto* body = this->body()) body->applyTorqueImpulse(impulse);
}

void EnginePhysicsObject::setSpecificGravity(const engine::Vec3& gravity) {
  _overrideGravity = true;
  _specificGravity = gravity;  // for the next body
  if (auto* body = this->body()) body->setSpecificGravity(gravity);
}

void EnginePhysicsObject::resetSpecificGravity() {
  _overrideGravity = false;
  if (auto* body = this->body()) body->resetSpecificGravity();
}

void EnginePhysicsObject::setLinearDamping(float damping) {
  if (auto* body = this->body()) body->setDamping(damping, 0);
}

void EnginePhysicsObject::setMass(float mass) {
  if (auto* body = this->body()) body->setMass(mass);
}

void EnginePhysicsObject::setRestitution(float restitution) {
  if (auto* body = this->body()) body->setRestitution(restitution);
}

void EnginePhysicsObject::setStatic(bool isStatic) {
  if (auto* body = this->body()) body->setStatic(isStatic);
}

void EnginePhysicsObject::setCollisionGroup(CollisionGroup group) {
  _collisionGroup = group;
  if (auto* body = this->body()) body->setCollisionGroup(static_cast<std::int16_t>(group));
}

void EnginePhysicsObject::removeCollisionGroupFromMask(CollisionGroup group) {
  if (std::erase(_collisionMask, group) == 0) return;
  if (auto* body = this->body()) {
    body->setCollisionMask(generateCollisionMaskFromCollisionGroups(_collisionMask));
  }
}

std::int16_t EnginePhysicsObject::generateCollisionMaskFromCollisionGroups(
    const std::vector<CollisionGroup>& groups) {
  int mask = 0;
  for (const CollisionGroup group : groups) mask |= static_cast<int>(group);
  return static_cast<std::int16_t>(mask);
}

bool EnginePhysicsObject::Equals(const EnginePhysicsObject* other) const {
  return other && physicsObjectId() == other->physicsObjectId();
}

}  // namespace N_game
