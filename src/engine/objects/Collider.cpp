#include "engine/objects/Collider.h"

#include "engine/data/Describe.h"

namespace engine {
namespace {

const Registered<SphereCollider> registered{"SphereCollider"};
const Registered<BoxCollider> registered{"BoxCollider"};

}  // namespace

void Collider::describe(Describe<Collider>& type) {
  type.base<Component>().field("isTrigger", &Collider::_isTrigger);
}

void SphereCollider::describe(Describe<SphereCollider>& type) {
  type.base<Collider>()
      .required("radius", &SphereCollider::_radius)
      .check<&SphereCollider::check>();
}

void SphereCollider::check(const Value& where) const {
  if (_radius <= 0) where.fail("the radius must be above 0");
}

void BoxCollider::describe(Describe<BoxCollider>& type) {
  type.base<Collider>().required("size", &BoxCollider::_size).check<&BoxCollider::check>();
}

void BoxCollider::check(const Value& where) const {
  if (std::min({_size.x, _size.y, _size.z}) <= 0) where.fail("the size must be above 0 each way");
}

}  // namespace engine
