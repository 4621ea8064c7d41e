#include "physics/world/PhysicsWorld.h"

#include <btBulletDynamicsCommon.h>

#include <stdexcept>

#include "physics/world/PhysicsConstraint.h"
#include "physics/world/PhysicsExtensions.h"
#include "physics/world/PhysicsObject.h"
#include "physics/world/Registry.h"

namespace N_physics {
namespace {

Registry<PhysicsWorld>& worlds() {
  static Registry<PhysicsWorld> registry;
  return registry;
}

// Looks for whatever may touch a body on its way.
class Obstacles final : public btBroadphaseAabbCallback {
 public:
  Obstacles(const btRigidBody& body, const btVector3& way) : _body(body) {
    constexpr btScalar distance = 0.1f;  // at which contacts begin, and a little more
    const btVector3 margin(distance, distance, distance);
    _body.getAabb(_min, _max);
    const btVector3 min = _min + way, max = _max + way;
    _min.setMin(min);
    _max.setMax(max);
    _min -= margin;
    _max += margin;
  }

  bool isAnyIn(btBroadphaseInterface& broadphase) {
    broadphase.aabbTest(_min, _max, *this);
    return _isAnyThere;
  }

  bool process(const btBroadphaseProxy* other) override {
    const auto& body = *static_cast<const btCollisionObject*>(other->m_clientObject);
    const btBroadphaseProxy& own = *_body.getBroadphaseProxy();
    const bool doMeet = (own.m_collisionFilterMask & other->m_collisionFilterGroup) &&
                        (other->m_collisionFilterMask & own.m_collisionFilterGroup);
    if (&body != &_body && doMeet && reaches(body)) _isAnyThere = true;
    return !_isAnyThere;
  }

 private:
  // A plane's box is endless, and that of a sphere has much air in its corners.
  bool reaches(const btCollisionObject& other) const {
    const btCollisionShape& shape = *other.getCollisionShape();
    if (shape.getShapeType() == STATIC_PLANE_PROXYTYPE) {
      return reaches(static_cast<const btStaticPlaneShape&>(shape), other.getWorldTransform());
    }
    if (shape.getShapeType() != SPHERE_SHAPE_PROXYTYPE) return true;
    const btVector3& middle = other.getWorldTransform().getOrigin();
    btVector3 nearest = middle;
    nearest.setMax(_min);
    nearest.setMin(_max);
    const btScalar radius = static_cast<const btSphereShape&>(shape).getRadius();
    return nearest.distance2(middle) < radius * radius;
  }

  bool reaches(const btStaticPlaneShape& plane, const btTransform& place) const {
    const btVector3 normal = place.getBasis() * plane.getPlaneNormal();
    const btVector3 nearest(normal.x() > 0 ? _min.x() : _max.x(),
                            normal.y() > 0 ? _min.y() : _max.y(),
                            normal.z() > 0 ? _min.z() : _max.z());
    return normal.dot(nearest - place.getOrigin()) < plane.getPlaneConstant();
  }

  const btRigidBody& _body;
  btVector3 _min, _max;
  bool _isAnyThere = false;
};

// For the few bodies that touch at a time. What goes beyond is allocated one by one; Bullet's own
// size takes several megabytes a world, all of them written when it is made.
btDefaultCollisionConstructionInfo smallPools() {
  constexpr int size = 256;
  btDefaultCollisionConstructionInfo info;
  info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = size;
  return info;
}

}  // namespace

PhysicsId PhysicsWorld::createWorld() {
  return worlds().add(std::unique_ptr<PhysicsWorld>(new PhysicsWorld(worlds().claimId()))).id();
}

PhysicsWorld* PhysicsWorld::find(PhysicsId id) { return worlds().find(id); }

PhysicsWorld& PhysicsWorld::getWorld(PhysicsId id) {
  PhysicsWorld* world = find(id);
  if (!world) throw std::logic_error("there is no physics world " + std::to_string(id));
  return *world;
}

void PhysicsWorld::freeWorld(PhysicsId id) {
  if (PhysicsWorld* world = find(id)) world->cleanUp();
  worlds().remove(id);
}

void PhysicsWorld::freeAllWorlds() {
  std::vector<PhysicsId> ids;
  for (const auto& [id, world] : worlds()) ids.push_back(id);
  for (const PhysicsId id : ids) freeWorld(id);
}

PhysicsWorld::PhysicsWorld(PhysicsId id)
    : _id(id),
      _broadphase(std::make_unique<btDbvtBroadphase>()),
      _collisionConfig(std::make_unique<btDefaultCollisionConfiguration>(smallPools())),
      _collisionDispatcher(std::make_unique<btCollisionDispatcher>(_collisionConfig.get())),
      _world(std::make_unique<btDiscreteDynamicsWorld>(
          _collisionDispatcher.get(), _broadphase.get(), nullptr, _collisionConfig.get())) {
  const auto onTick = [](btDynamicsWorld* world, btScalar timeStep) {
    auto& self = *static_cast<PhysicsWorld*>(world->getWorldUserInfo());
    if (self._collisionProcessor) {
      self._collisionProcessor(timeStep, *world, *self._collisionDispatcher);
    }
  };
  _world->setInternalTickCallback(onTick, this);
  _world->setForceUpdateAllAabbs(false);  // only of what can move
}

PhysicsWorld::~PhysicsWorld() = default;

void PhysicsWorld::cleanUp() {
  for (PhysicsConstraint* constraint : std::vector(_constraints)) {
    PhysicsConstraint::freeConstraint(*constraint);
  }
  for (PhysicsObject* object : std::vector(_objects)) PhysicsObject::freeObject(*object);
}

void PhysicsWorld::setGravity(const engine::Vec3& gravity) {
  _world->setGravity(PhysicsExtensions::convert(gravity));
}

engine::Vec3 PhysicsWorld::getGravity() const {
  return PhysicsExtensions::convert(_world->getGravity());
}

void PhysicsWorld::step(float deltaTime) {
  const float share = shareToBePlayed(deltaTime);
  for (std::size_t i = 0; i < _kinematicObjects.size(); ++i) {
    _kinematicObjects[i]->stepKinematics(deltaTime, share);
  }
  _world->stepSimulation(deltaTime, maxSubsteps, substepDuration);
}

// The part of the time since the last sub-step that this step plays: only whole sub-steps, and only
// some of a long frame.
float PhysicsWorld::shareToBePlayed(float deltaTime) {
  _sinceSubstep += deltaTime;
  _unplayed += deltaTime;
  const int substeps = static_cast<int>(_unplayed / substepDuration);
  if (substeps == 0) return 1;
  _unplayed -= static_cast<float>(substeps) * substepDuration;
  return static_cast<float>(std::min(substeps, maxSubsteps)) * substepDuration /
         std::exchange(_sinceSubstep, 0);
}

bool PhysicsWorld::isWayFree(const PhysicsObject& object, const engine::Vec3& destination) const {
  const btRigidBody& body = object.rigidBody();
  const btVector3 way = PhysicsExtensions::convert(destination) - body.getCenterOfMassPosition();
  return !Obstacles(body, way).isAnyIn(*_broadphase);
}

void PhysicsWorld::addPhysicsObject(PhysicsObject& object) {
  if (auto* kinematic = dynamic_cast<PhysicsKinematicObject*>(&object)) {
    _kinematicObjects.push_back(kinematic);
  }
  _objects.push_back(&object);
  _world->addRigidBody(&object.rigidBody(), object.collisionGroup(), object.collisionMask());
}

void PhysicsWorld::removePhysicsObject(PhysicsObject& object) {
  std::erase(_kinematicObjects, &object);
  std::erase(_objects, &object);
  _world->removeRigidBody(&object.rigidBody());
}

void PhysicsWorld::addPhysicsConstraint(PhysicsConstraint& constraint) {
  _constraints.push_back(&constraint);
}

void PhysicsWorld::removePhysicsConstraint(PhysicsConstraint& constraint) {
  std::erase(_constraints, &constraint);
}

void PhysicsWorld::setDebugDrawer(btIDebugDraw* drawer) { _world->setDebugDrawer(drawer); }
void PhysicsWorld::drawDebugInfo() { _world->debugDrawWorld(); }

}  // namespace N_physics
