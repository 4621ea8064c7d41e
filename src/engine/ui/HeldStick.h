#pragma once

#include "engine/data/Describe.h"

namespace engine {

// Steps through a list while a direction is held: one step at once, a pause, then one after each
// delay.
struct HeldStick {
  static void describe(Describe<HeldStick>&);

  float initialDelay = 0.4f;  // seconds
  float tickDelay = 0.12f;

  bool step(bool isHeld, float time);  // once a frame: whether a step is due
  void release() { _isHeld = false; }  // the next push counts as a fresh one

 private:
  bool _isHeld = false;
  float _untilNext = 0;
};

}  // namespace engine
