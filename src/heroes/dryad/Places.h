#pragma once

#include "engine/data/Math.h"

namespace N_game {

// Sprouts are known by their places.
inline bool isSamePlace(const engine::Vec3& a, const engine::Vec3& b) {
  const engine::Vec3 way = b - a;
  return glm::dot(way, way) < 1e-10f;
}
inline bool isNowhere(const engine::Vec3& place) { return isSamePlace(place, engine::Vec3(0)); }

}  // namespace N_game
