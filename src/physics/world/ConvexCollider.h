#pragma once

#include <vector>

#include "engine/objects/Collider.h"

namespace N_game {

// The solid hull around some points.
class ConvexCollider final : public engine::Collider {
 public:
  static void describe(engine::Describe<ConvexCollider>&);

  const std::vector<engine::Vec3>& points() const { return _points; }

 private:
  void check(const engine::Value& where) const;

  std::vector<engine::Vec3> _points;  // from the object, whatever its scale
};

}  // namespace N_game
