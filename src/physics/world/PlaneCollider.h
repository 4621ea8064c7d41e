#pragma once

#include "engine/objects/Collider.h"

namespace N_game {

// All that lies behind an endless plane is solid.
class PlaneCollider final : public engine::Collider {
 public:
  static void describe(engine::Describe<PlaneCollider>&);

  const engine::Vec3& normal() const { return _normal; }
  float distanceFromOrigin() const { return _distanceFromOrigin; }

 private:
  void check(const engine::Value& where) const;

  engine::Vec3 _normal{0, 1, 0};
  float _distanceFromOrigin = 0;
};

}  // namespace N_game
