#pragma once

#include "engine/data/Math.h"

// Easing: from 0 at 0 to 1 at 1.
struct Interpolate {
  static float Linear(float t) { return t; }
  static float QuadIn(float t) { return t * t; }
  static float QuadOut(float t) { return 1 - (1 - t) * (1 - t); }
  static float QuadInOut(float t) {
    if (t <= 0.5f) return 2 * t * t;
    const float v = 1 - (2 * t - 1);
    return 0.5f * (1 - v * v) + 0.5f;
  }

  // 0 gives `a`, 1 gives `b`. Below 0 and above 1 the point lies beyond them.
  static engine::Vec3 evaluate(float t, const engine::Vec3& a, const engine::Vec3& b) {
    return a + (b - a) * t;
  }
};
