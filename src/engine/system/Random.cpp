#include "engine/system/Random.h"

namespace engine {

int Random::range(int least, int end) {
  if (end <= least) return least;
  const auto count = static_cast<std::uint64_t>(static_cast<std::int64_t>(end) - least);
  return static_cast<int>(least + static_cast<std::int64_t>((next() * count) >> 32));
}

float Random::range(float least, float most) {
  const float part = static_cast<float>(next() >> 8) / 16'777'215.0f;
  return least + (most - least) * part;
}

}  // namespace engine
