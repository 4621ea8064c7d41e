#include "physics/launch/FreeFlight.h"

#include <btBulletDynamicsCommon.h>

#include "physics/world/PhysicsExtensions.h"
#include "physics/world/PhysicsObject.h"

namespace N_physics {
namespace {

constexpr int substeps = 4;
static_assert(substeps * PhysicsWorld::substepDuration == FreeFlight::stepDuration);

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

// A world shows its bodies as they were one sub-step ago.
void FreeFlight::step() {
  for (int i = 0; i < substeps; ++i) {
    _velocity += _gain;
    _position += _velocity * PhysicsWorld::substepDuration;
  }
  _shown = _position + _velocity * -PhysicsWorld::substepDuration;
}

}  // namespace N_physics
