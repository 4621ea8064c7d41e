#include "physics/PlaneCollider.h"

namespace N_game {
namespace {

const engine::Registered<PlaneCollider> registered{"PlaneCollider"};

}  // namespace

void PlaneCollider::describe(engine::Describe<PlaneCollider>& type) {
  type.base<engine::Component>()
      .field("normal", &PlaneCollider::_normal)
      .field("distanceFromOrigin", &PlaneCollider::_distanceFromOrigin);
}

}  // namespace N_game
