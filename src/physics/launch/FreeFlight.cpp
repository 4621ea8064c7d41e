#include "physics/launch/FreeFlight.h"

#include <btBulletDynamicsCommon.h>

#include "physics/world/PhysicsExtensions.h"
#include "physics/world/PhysicsObject.h"

namespace N_physics {
namespace {

static_assert(4 * PhysicsWorld::substepDuration == FreeFlight::stepDuration);

}  // namespace

FreeFlight::FreeFlight(const PhysicsObject& object, const engine::Vec3& from,
                       const engine::Vec3& impulse)
    : _shown(from), _position(from) {
  const btRigidBody& body = object.rigidBody();
  const engine::Vec3 freedom = PhysicsExtensions::convert(body.getLinearFactor());
  const float inverseMass = body.getInvMass();
  const engine::Vec3 weight = PhysicsExtensions::convert(body.getGravity()) * (1 / inverseMass);
  _velocity = impulse * freedom * inverseMass;
  _gain = weight * freedom * inverseMass * PhysicsWorld::substepDuration;
}

FreeFlight::FreeFlight(const PhysicsObject& body)
    : FreeFlight(body, PhysicsExtensions::convert(body.rigidBody().getCenterOfMassPosition()),
                 engine::Vec3(0)) {
  _velocity = body.getLinearVelocity();
}

// A world shows its bodies as they were one sub-step ago.
void FreeFlight::step(int substeps) {
  for (int i = 0; i < substeps; ++i) {
    _velocity += _gain;
    _position += _velocity * PhysicsWorld::substepDuration;
  }
  _shown = _position + _velocity * -PhysicsWorld::substepDuration;
}

void FreeFlight::carry(PhysicsObject& body) const {
  btRigidBody& rigidBody = body.rigidBody();
  rigidBody.setCenterOfMassTransform(
      btTransform(rigidBody.getOrientation(), PhysicsExtensions::convert(_position)));
  body.setLinearVelocity(_velocity);
  body.setTransform(_shown, body.getRotation());
}

}  // namespace N_physics
