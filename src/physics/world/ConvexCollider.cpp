#include "physics/world/ConvexCollider.h"

namespace N_game {
namespace {

const engine::Registered<ConvexCollider> registered{"ConvexCollider"};

}  // namespace

void ConvexCollider::describe(engine::Describe<ConvexCollider>& type) {
  type.base<engine::Collider>()
      .required("points", &ConvexCollider::_points)
      .check<&ConvexCollider::check>();
}

void ConvexCollider::check(const engine::Value& where) const {
  if (_points.empty()) where.fail("a hull needs points");
}

}  // namespace N_game
