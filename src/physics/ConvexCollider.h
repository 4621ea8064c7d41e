#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace N_game {

// The solid hull around some points.
class ConvexCollider final : public engine::Component {
 public:
  static void describe(engine::Describe<ConvexCollider>&);

  bool isTrigger() const { return _isTrigger; }
  const std::vector<engine::Vec3>& points() const { return _points; }

 private:
  void check(const engine::Value& where) const;

  bool _isTrigger = false;
  std::vector<engine::Vec3> _points;  // from the object, whatever its scale
};

}  // namespace N_game
