#pragma once

#include <cstdint>
#include <random>

namespace engine {

// The unseeded random of everything that need not replay: looks, sounds, small talk.
class Random {
 public:
  virtual ~Random() = default;
  virtual std::uint32_t next() = 0;
  virtual void setSeed(std::uint32_t seed) = 0;

  int range(int least, int end);         // `end` itself is never drawn; `least` when equal
  float range(float least, float most);  // both ends can be drawn
  float unit() { return range(0.0f, 1.0f); }
};

class RealRandom final : public Random {
 public:
  RealRandom() : _generator(std::random_device{}()) {}
  explicit RealRandom(std::uint32_t seed) : _generator(seed) {}
  std::uint32_t next() override { return static_cast<std::uint32_t>(_generator()); }
  void setSeed(std::uint32_t seed) override { _generator.seed(seed); }

 private:
  std::mt19937 _generator;
};

}  // namespace engine
