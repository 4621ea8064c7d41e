#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Mat4 = glm::mat4;
using Quat = glm::quat;

inline const Quat noRotation{1, 0, 0, 0};

// Degrees about the depth axis, counter-clockwise.
inline Quat turned(float degrees) { return glm::angleAxis(glm::radians(degrees), Vec3(0, 0, 1)); }
inline float degreesOf(const Quat& q) { return glm::degrees(2 * std::atan2(q.z, q.w)); }

// The same direction with a length of 1; 0 for a vector that has almost no length.
template <class Vector>
Vector directionOf(const Vector& way) {
  const float length = glm::length(way);
  return length > 1e-5f ? way / length : Vector(0);
}

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  friend bool operator==(const Color&, const Color&) = default;
  friend Color operator*(const Color& x, const Color& y) {
    return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
  }
};

}  // namespace engine
