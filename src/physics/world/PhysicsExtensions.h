#pragma once

#include <LinearMath/btTransform.h>

#include "engine/data/Math.h"

namespace N_physics {

// Between the engine's values and the library's.
struct PhysicsExtensions {
  static btVector3 convert(const engine::Vec3& v) { return {v.x, v.y, v.z}; }
  static engine::Vec3 convert(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
  static btQuaternion convert(const engine::Quat& q) { return {q.x, q.y, q.z, q.w}; }
  static engine::Quat convert(const btQuaternion& q) { return {q.w(), q.x(), q.y(), q.z()}; }
  static btTransform convert(const engine::Vec3& position, const engine::Quat& rotation) {
    return btTransform(convert(rotation), convert(position));
  }
};

}  // namespace N_physics
