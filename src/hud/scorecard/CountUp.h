#pragma once

#include "engine/data/Curve.h"

namespace N_game {

// A number on its way to another one, along a curve over seconds that ends at 1.
struct CountUp {
  void begin() { seconds = 0, isRunning = true; }
  int between(int from, int to) const {
    return from + static_cast<int>(curve.at(seconds) * static_cast<float>(to - from));
  }
  static bool endsWhole(const engine::KeyedCurve& curve) { return curve.at(curve.lastTime()) == 1; }

  engine::KeyedCurve curve;
  float seconds = 0;
  bool isRunning = false;
};

}  // namespace N_game
