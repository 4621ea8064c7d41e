#include "engine/ui/HeldStick.h"

namespace engine {

void HeldStick::describe(Describe<HeldStick>& type) {
  type.field("initialDelay", &HeldStick::initialDelay).field("tickDelay", &HeldStick::tickDelay);
}

bool HeldStick::step(bool isHeld, float time) {
  const bool isFresh = isHeld && !_isHeld;
  _isHeld = isHeld;
  if (!isHeld) return false;
  if (isFresh) {
    _untilNext = initialDelay;
    return true;
  }
  _untilNext -= time;
  if (_untilNext > 0) return false;
  _untilNext = tickDelay;
  return true;
}

}  // namespace engine
