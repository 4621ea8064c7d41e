#include "physics/world/PhysicsObject.h"

#include <btBulletDynamicsCommon.h>

#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/PhysicsConstraint.h"
#include "physics/world/PhysicsExtensions.h"
#include "physics/world/Registry.h"

namespace N_physics {
namespace {

using Convert = PhysicsExtensions;

Registry<PhysicsObject>& objects() {
  static Registry<PhysicsObject> registry;
  return registry;
}

void setFlag(btRigidBody& body, int flag, bool isSet) {
  const int others = body.getCollisionFlags() & ~flag;
  body.setCollisionFlags(isSet ? others | flag : others);
}

btVector3 inertiaOf(const btCollisionShape& shape, float mass) {
  btVector3 inertia(0, 0, 0);
  if (mass != 0) shape.calculateLocalInertia(mass, inertia);
  return inertia;
}

}  // namespace

PhysicsId PhysicsObject::createSphere(PhysicsId worldId, ConstructionInfo info) {
  auto shape = std::make_unique<btSphereShape>(info.radius);
  return create(worldId, std::move(info), std::move(shape));
}

PhysicsId PhysicsObject::createBlock(PhysicsId worldId, ConstructionInfo info) {
  auto shape = std::make_unique<btBoxShape>(Convert::convert(info.halfLengths));
  return create(worldId, std::move(info), std::move(shape));
}

PhysicsId PhysicsObject::createConvex(PhysicsId worldId, ConstructionInfo info) {
  auto shape = std::make_unique<btConvexHullShape>();
  for (const engine::Vec3& point : info.localHullPositions) {
    shape->addPoint(Convert::convert(point), false);
  }
  shape->recalcLocalAabb();
  return create(worldId, std::move(info), std::move(shape));
}

PhysicsId PhysicsObject::createPlane(PhysicsId worldId, ConstructionInfo info) {
  auto shape =
      std::make_unique<btStaticPlaneShape>(Convert::convert(info.normal), info.distanceFromOrigin);
  return create(worldId, std::move(info), std::move(shape));
}

PhysicsId PhysicsObject::create(PhysicsId worldId, ConstructionInfo info,
                                std::unique_ptr<btCollisionShape> shape) {
  PhysicsWorld& world = PhysicsWorld::getWorld(worldId);
  const PhysicsId id = objects().claimId();
  std::unique_ptr<PhysicsObject> object;
  if (info.kinematicDriver) {
    object.reset(new PhysicsKinematicObject(id, world, std::move(info), std::move(shape)));
  } else {
    object.reset(new PhysicsObject(id, world, info, std::move(shape)));
  }
  world.addPhysicsObject(objects().add(std::move(object)));
  return id;
}

PhysicsObject* PhysicsObject::getObject(PhysicsId id) { return objects().find(id); }

PhysicsObject& PhysicsObject::of(const btCollisionObject& body) {
  return *static_cast<PhysicsObject*>(body.getUserPointer());
}

// A hinge must not outlive what it holds.
void PhysicsObject::freeObject(PhysicsId id) {
  PhysicsObject* object = getObject(id);
  if (!object) return;
  while (!object->_constraints.empty()) {
    PhysicsConstraint::freeConstraint(*object->_constraints.back());
  }
  if (object->_isEnabled && object->world()) object->world()->removePhysicsObject(*object);
  objects().remove(id);
}

PhysicsObject::PhysicsObject(PhysicsId id, PhysicsWorld& world, const ConstructionInfo& info,
                             std::unique_ptr<btCollisionShape> shape)
    : _id(id),
      _world(&world),
      _collisionGroup(info.collisionGroup),
      _collisionMask(info.collisionMask),
      _collisionShape(std::move(shape)),
      _motionState(
          std::make_unique<btDefaultMotionState>(Convert::convert(info.position, info.rotation))) {
  btRigidBody::btRigidBodyConstructionInfo body(
      info.mass, _motionState.get(), _collisionShape.get(), inertiaOf(*_collisionShape, info.mass));
  body.m_restitution = info.restitution;
  body.m_friction = 0;
  _rigidBody = std::make_unique<btRigidBody>(body);
  _rigidBody->setAngularFactor(Convert::convert(info.angularFactor));
  _rigidBody->setLinearFactor(Convert::convert(info.linearFactor));
  if (info.isTrigger) setFlag(*_rigidBody, btCollisionObject::CF_NO_CONTACT_RESPONSE, true);
  _rigidBody->setUserPointer(this);
}

PhysicsObject::~PhysicsObject() = default;

void PhysicsObject::setEnabled(bool isEnabled) {
  if (_isEnabled == isEnabled) return;
  _isEnabled = isEnabled;
  if (!world()) return;
  if (isEnabled) world()->addPhysicsObject(*this);
  for (PhysicsConstraint* constraint : _constraints) constraint->enterOrLeaveWorld();
  if (!isEnabled) world()->removePhysicsObject(*this);
}

engine::Vec3 PhysicsObject::getPosition() const {
  return Convert::convert(_motionState->m_graphicsWorldTrans.getOrigin());
}

engine::Quat PhysicsObject::getRotation() const {
  return Convert::convert(_motionState->m_graphicsWorldTrans.getRotation());
}

engine::Mat4 PhysicsObject::getTransform() const {
  engine::Mat4 matrix;
  _motionState->m_graphicsWorldTrans.getOpenGLMatrix(&matrix[0][0]);
  return matrix;
}

void PhysicsObject::setTransform(const engine::Vec3& position, const engine::Quat& rotation) {
  _motionState->setWorldTransform(Convert::convert(position, rotation));
}

void PhysicsObject::applyCentralImpulse(const engine::Vec3& impulse) {
  _rigidBody->applyCentralImpulse(Convert::convert(impulse));
}

void PhysicsObject::applyTorqueImpulse(const engine::Vec3& impulse) {
  _rigidBody->applyTorqueImpulse(Convert::convert(impulse));
}

engine::Vec3 PhysicsObject::getLinearVelocity() const {
  return Convert::convert(_rigidBody->getLinearVelocity());
}

void PhysicsObject::setLinearVelocity(const engine::Vec3& velocity) {
  _rigidBody->setLinearVelocity(Convert::convert(velocity));
}

void PhysicsObject::resetVelocity() {
  _rigidBody->setAngularVelocity({0, 0, 0});
  _rigidBody->setLinearVelocity({0, 0, 0});
}

// Without the flag, the library would overwrite it whenever the body joins its world or the world's
// gravity changes.
void PhysicsObject::setSpecificGravity(const engine::Vec3& gravity) {
  _rigidBody->setFlags(_rigidBody->getFlags() | BT_DISABLE_WORLD_GRAVITY);
  _rigidBody->setGravity(Convert::convert(gravity));
}

void PhysicsObject::resetSpecificGravity() {
  _rigidBody->setFlags(_rigidBody->getFlags() & ~BT_DISABLE_WORLD_GRAVITY);
  if (world()) _rigidBody->setGravity(Convert::convert(world()->getGravity()));
}

void PhysicsObject::setDamping(float linear, float angular) {
  _rigidBody->setDamping(linear, angular);
}

void PhysicsObject::setMass(float mass) {
  _rigidBody->setMassProps(mass, inertiaOf(*_collisionShape, mass));
}

void PhysicsObject::setRestitution(float restitution) { _rigidBody->setRestitution(restitution); }

void PhysicsObject::setStatic(bool isStatic) {
  setFlag(*_rigidBody, btCollisionObject::CF_STATIC_OBJECT, isStatic);
}

void PhysicsObject::setCollisionGroup(std::int16_t group) {
  btBroadphaseProxy* entry = _rigidBody->getBroadphaseProxy();
  if (entry) entry->m_collisionFilterGroup = _collisionGroup = group;
}

void PhysicsObject::setCollisionMask(std::int16_t mask) {
  btBroadphaseProxy* entry = _rigidBody->getBroadphaseProxy();
  if (entry) entry->m_collisionFilterMask = _collisionMask = mask;
}

void PhysicsObject::setSceneObject(N_game::EnginePhysicsObject* object) { _sceneObject = object; }

PhysicsKinematicObject::PhysicsKinematicObject(PhysicsId id, PhysicsWorld& world,
                                               ConstructionInfo info,
                                               std::unique_ptr<btCollisionShape> shape)
    : PhysicsObject(id, world, info, std::move(shape)), _driver(std::move(info.kinematicDriver)) {
  setFlag(rigidBody(), btCollisionObject::CF_KINEMATIC_OBJECT, true);
  rigidBody().setActivationState(DISABLE_DEACTIVATION);
}

void PhysicsKinematicObject::stepKinematics(float deltaTime, float shareToBePlayed) {
  const PhysicsKinematicDriver::DriverOutput output = _driver->step(deltaTime);
  setTransform(output.position, output.rotation);
  // While play nearly stands still, some bodies move on at their own pace. Measured in play time
  // they would strike the hero like bullets: they are simply put in their new place, without a
  // speed.
  constexpr float fastest = 300;  // units a second; nothing on the stage moves as fast
  btTransform place;
  rigidBody().getMotionState()->getWorldTransform(place);
  const btTransform before = rigidBody().getInterpolationWorldTransform();
  if (place.getOrigin().distance(before.getOrigin()) > fastest * deltaTime) {
    return rigidBody().setInterpolationWorldTransform(place);
  }
  // The world derives the body's speed from its way. If only a part of the time is played, only
  // that part of the way counts.
  if (std::abs(shareToBePlayed - 1) < 0.01f) return;
  rigidBody().setInterpolationWorldTransform(
      btTransform(place.getRotation().slerp(before.getRotation(), shareToBePlayed),
                  place.getOrigin().lerp(before.getOrigin(), shareToBePlayed)));
}

}  // namespace N_physics
