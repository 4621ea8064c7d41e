#include "physics/world/PlaneCollider.h"

namespace N_game {
namespace {

const engine::Registered<PlaneCollider> registered{"PlaneCollider"};

}  // namespace

void PlaneCollider::describe(engine::Describe<PlaneCollider>& type) {
  type.base<engine::Collider>()
      .field("normal", &PlaneCollider::_normal)
      .field("distanceFromOrigin", &PlaneCollider::_distanceFromOrigin)
      .check<&PlaneCollider::check>();
}

void PlaneCollider::check(const engine::Value& where) const {
  if (_normal == engine::Vec3(0)) where.fail("the normal has no way");
}

}  // namespace N_game
