#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

inline float gainOf(float decibels) { return std::pow(10.0f, decibels / 20); }
inline float decibelsOf(float gain) { return 20 * std::log10(std::max(gain, 1e-4f)); }

}  // namespace engine
