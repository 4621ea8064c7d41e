#pragma once

#include <algorithm>
#include <cmath>

#include "engine/data/Math.h"

namespace N_game {

// In degrees; 0 when one of the two has no length.
template <class Vector>
float degreesBetween(const Vector& a, const Vector& b) {
  const float lengths = glm::length(a) * glm::length(b);
  if (lengths < 1e-15f) return 0;
  return glm::degrees(std::acos(std::clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)));
}

// Above 0 where `b` lies to the left of `a`, or straight along or against it.
inline float signedDegreesBetween(const engine::Vec2& a, const engine::Vec2& b) {
  return degreesBetween(a, b) * (a.x * b.y - a.y * b.x >= 0 ? 1 : -1);
}

// The rotation for a thing that is drawn pointing to the right.
inline engine::Quat facing(const engine::Vec2& direction) {
  if (glm::length(direction) < 1e-15f) return engine::noRotation;
  return engine::turned(glm::degrees(std::atan2(direction.y, direction.x)));
}

}  // namespace N_game
