#pragma once

#include "engine/data/Math.h"

namespace engine {
class Collider;
}

namespace N_game {

// Where colliders are, without asking any world. As for bodies, only the object's own scale counts.
class ColliderSpace {
 public:
  // The nearest point that the collider fills: the very position inside it.
  static engine::Vec3 closestPoint(const engine::Collider& collider, const engine::Vec3& position);
  // Whether it reaches into a ball there. What is switched off never does.
  static bool touches(const engine::Collider& collider, const engine::Vec3& position, float radius);
};

}  // namespace N_game
