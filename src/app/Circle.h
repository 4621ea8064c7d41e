#pragma once

#include "app/Names.h"
#include "engine/data/Math.h"

namespace N_application {

class Circle {
 public:
  static constexpr float wholeTurn = 6.2831855f;

  explicit Circle(float radius) : _radius(radius) {}
  float radius() const { return _radius; }
  engine::Vec3 evaluate(float t) const {  // one turn from 0 to 1, counter-clockwise from the right
    return {_radius * std::cos(wholeTurn * t), _radius * std::sin(wholeTurn * t), 0};
  }

 private:
  float _radius;
};

}  // namespace N_application
