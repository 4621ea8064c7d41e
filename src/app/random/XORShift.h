#pragma once

#include <cstdint>

#include "app/Names.h"

namespace N_application {

// The bare step of the game's generators, xorshift64*. Shared seeds must replay for ever: none of
// this may change in a single bit.
class XORShift {
 public:
  void Init(std::uint64_t seed) { _state = seed ? seed : 1; }
  std::uint64_t Next() { return Next(_state); }
  static std::uint64_t Next(std::uint64_t& state) {
    state ^= state >> 12;
    state ^= state << 25;
    state ^= state >> 27;
    return state * 0x2545F4914F6CDD1D;
  }

  void LoadState(std::uint64_t state) { _state = state; }
  std::uint64_t ExamineState() const { return _state; }

 private:
  std::uint64_t _state = 1;
};

// Spreads seeds that lie close together. Mixes its state before it moves on.
class SplitMix {
 public:
  void Init(std::uint64_t seed) { _state = seed; }
  std::uint64_t Next() { return Next(_state); }
  static std::uint64_t Next(std::uint64_t& state) {
    const std::uint64_t before = state;
    state += 0x9E3779B97F4A7C15;
    return mixed(before);
  }
  static std::uint64_t mixed(std::uint64_t z) {
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
    return z ^ (z >> 31);
  }

 private:
  std::uint64_t _state = 0;
};

}  // namespace N_application
