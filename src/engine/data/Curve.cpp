#include "engine/data/Curve.h"

namespace engine {

float KeyedCurve::at(float time) const {
  if (_keys.empty()) return 0;
  if (time <= _keys.front().time) return _keys.front().value;
  if (time >= _keys.back().time) return _keys.back().value;

  const auto next = std::upper_bound(_keys.begin(), _keys.end(), time,
                                     [](float t, const Key& key) { return t < key.time; });
  const Key& from = *(next - 1);
  float part = (time - from.time) / (next->time - from.time);
  if (next->isSmooth) part = part * part * (3 - 2 * part);
  return from.value + (next->value - from.value) * part;
}

}  // namespace engine
