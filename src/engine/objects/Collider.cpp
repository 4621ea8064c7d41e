#include "engine/objects/Collider.h"

#include "engine/data/Describe.h"

namespace engine {
namespace {

const Registered<SphereCollider> registeredSphere{"SphereCollider"};
const Registered<BoxCollider> registeredBox{"BoxCollider"};

}  // namespace

void Collider::describe(Describe<Collider>& type) {
  type.base<Component>().field("isTrigger", &Collider::_isTrigger);
}

void SphereCollider::describe(Describe<SphereCollider>& type) {
  type.base<Collider>().required("radius", &SphereCollider::_radius);
}

void BoxCollider::describe(Describe<BoxCollider>& type) {
  type.base<Collider>().required("size", &BoxCollider::_size);
}

}  // namespace engine
