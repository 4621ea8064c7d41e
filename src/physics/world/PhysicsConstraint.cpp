#include "physics/world/PhysicsConstraint.h"

#include <btBulletDynamicsCommon.h>

#include <stdexcept>

#include "physics/world/PhysicsExtensions.h"
#include "physics/world/Registry.h"

namespace N_physics {
namespace {

using Convert = PhysicsExtensions;

Registry<PhysicsConstraint>& constraints() {
  static Registry<PhysicsConstraint> registry;
  return registry;
}

std::unique_ptr<btHingeConstraint> makeHinge(const PhysicsConstraint::HingeConstructionInfo& info) {
  if (!info.objB) {
    return std::make_unique<btHingeConstraint>(info.objA->rigidBody(),
                                               Convert::convert(info.objAAnchor),
                                               Convert::convert(info.objAAxis), false);
  }
  info.objB->rigidBody().setActivationState(DISABLE_DEACTIVATION);
  return std::make_unique<btHingeConstraint>(
      info.objA->rigidBody(), info.objB->rigidBody(), Convert::convert(info.objAAnchor),
      Convert::convert(info.objBAnchor), Convert::convert(info.objAAxis),
      Convert::convert(info.objBAxis), false);
}

}  // namespace

PhysicsId PhysicsConstraint::createHingeConstraint(PhysicsId worldId,
                                                   const HingeConstructionInfo& info) {
  PhysicsWorld& world = PhysicsWorld::getWorld(worldId);
  const PhysicsId id = constraints().claimId();
  PhysicsConstraint& made =
      constraints().add(std::unique_ptr<PhysicsConstraint>(new PhysicsConstraint(id, world, info)));
  world.addPhysicsConstraint(made);
  made.enterOrLeaveWorld();
  return id;
}

PhysicsConstraint* PhysicsConstraint::find(PhysicsId id) { return constraints().find(id); }

PhysicsConstraint& PhysicsConstraint::getConstraint(PhysicsId id) {
  PhysicsConstraint* constraint = find(id);
  if (!constraint) throw std::logic_error("there is no hinge " + std::to_string(id));
  return *constraint;
}

void PhysicsConstraint::freeConstraint(PhysicsId id) {
  PhysicsConstraint* constraint = find(id);
  if (!constraint) return;
  constraint->setEnabled(false);
  if (constraint->_world) constraint->_world->removePhysicsConstraint(*constraint);
  constraints().remove(id);
}

PhysicsConstraint::PhysicsConstraint(PhysicsId id, PhysicsWorld& world,
                                     const HingeConstructionInfo& info)
    : _id(id), _world(&world), _a(info.objA), _b(info.objB), _bulletConstraint(makeHinge(info)) {
  _a->_constraints.push_back(this);
  if (_b) _b->_constraints.push_back(this);
}

PhysicsConstraint::~PhysicsConstraint() {
  std::erase(_a->_constraints, this);
  if (_b) std::erase(_b->_constraints, this);
}

void PhysicsConstraint::setEnabled(bool isEnabled) {
  _isEnabled = isEnabled;
  enterOrLeaveWorld();
}

void PhysicsConstraint::enterOrLeaveWorld() {
  const bool belongs = _isEnabled && _a->isEnabled() && (!_b || _b->isEnabled());
  if (belongs == _isInWorld || !_world) return;
  _isInWorld = belongs;
  if (belongs) {
    _world->_world->addConstraint(_bulletConstraint.get(), false);
  } else {
    _world->_world->removeConstraint(_bulletConstraint.get());
  }
}

void PhysicsConstraint::setHingeLimit(float low, float high, float softness, float biasFactor,
                                      float relaxationFactor) {
  _bulletConstraint->setLimit(low, high, softness, biasFactor, relaxationFactor);
}

}  // namespace N_physics
