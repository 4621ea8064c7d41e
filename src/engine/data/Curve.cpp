#include "engine/data/Curve.h"

namespace engine {
namespace {

float bounce(float part) {
  for (const auto& [end, middle, height] : {std::array{0.364f, 0.0f, 0.0f},
                                            {0.727f, 0.5455f, 0.75f},
                                            {0.909f, 0.818f, 0.9375f},
                                            {2.0f, 0.9545f, 0.984375f}}) {
    if (part < end) return 7.5625f * (part - middle) * (part - middle) + height;
  }
  return 1;
}

const std::pair<std::string_view, Ease> eases[] = {
    {"smooth", [](float t) { return t * t * (3 - 2 * t); }},
    {"in", [](float t) { return t * t * t; }},
    {"out", [](float t) { return 1 - (1 - t) * (1 - t) * (1 - t); }},
    {"back-in", [](float t) { return t * t * (2.7f * t - 1.7f); }},  // draws back first
    {"back-out", [](float t) { return 1 - (1 - t) * (1 - t) * (1 - 2.7f * t); }},  // overshoots
    {"bounce", bounce},
    {"hold", [](float) { return 0.0f; }},  // jumps at the key
};

}  // namespace

Ease easeNamed(std::string_view name) {
  for (const auto& [known, ease] : eases) {
    if (known == name) return ease;
  }
  return nullptr;
}

std::string easeNames() {
  std::string names;
  for (const auto& [name, ease] : eases) names += (names.empty() ? "" : ", ") + std::string(name);
  return names;
}

float KeyedCurve::at(float time) const {
  if (_keys.empty()) return 0;
  if (time <= _keys.front().time) return _keys.front().value;
  if (time >= _keys.back().time) return _keys.back().value;

  const auto next = std::upper_bound(_keys.begin(), _keys.end(), time,
                                     [](float t, const Key& key) { return t < key.time; });
  const Key& from = *(next - 1);
  float part = (time - from.time) / (next->time - from.time);
  if (next->ease) part = next->ease(part);
  return from.value + (next->value - from.value) * part;
}

float KeyedCurve::heldAt(float time) const {
  float value = _keys.empty() ? 0 : _keys.front().value;
  for (const Key& key : _keys) {
    if (key.time <= time) value = key.value;
  }
  return value;
}

}  // namespace engine
