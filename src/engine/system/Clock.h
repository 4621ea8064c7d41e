#pragma once

#include <chrono>

namespace engine {

// 100 nanoseconds: dates are stored as a count of these since the first day of the year 1.
using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
using LocalTime = std::chrono::local_time<Ticks>;
using UtcTime = std::chrono::sys_time<Ticks>;

std::int64_t ticksSinceYearOne(LocalTime time);
std::int64_t ticksSinceYearOne(UtcTime time);
LocalTime localTimeAt(std::uint64_t ticksSinceYearOne);  // at most the last moment of the year 9999

class Clock {
 public:
  virtual ~Clock() = default;

  virtual void nextFrame() = 0;           // called once, when a frame begins
  virtual float frameTime() const = 0;    // seconds that the last frame took
  virtual double sinceStart() const = 0;  // real seconds since the game began
  virtual LocalTime localNow() const = 0;
  virtual UtcTime utcNow() const = 0;
};

class RealClock final : public Clock {
 public:
  RealClock();
  void nextFrame() override;
  float frameTime() const override { return _frameTime; }
  double sinceStart() const override;
  LocalTime localNow() const override;
  UtcTime utcNow() const override;

 private:
  std::chrono::steady_clock::time_point _start;
  std::chrono::steady_clock::time_point _frame;
  float _frameTime = 0;
};

// Stands still until a test moves it.
class StillClock final : public Clock {
 public:
  float step = 1 / 60.0f;  // the length of each frame
  double seconds = 0;
  LocalTime local{std::chrono::local_days{std::chrono::June / 23 / 2026} + std::chrono::hours(12)};
  std::chrono::hours aheadOfUtc{0};

  void nextFrame() override;
  float frameTime() const override { return step; }
  double sinceStart() const override { return seconds; }
  LocalTime localNow() const override { return local; }
  UtcTime utcNow() const override { return UtcTime((local - aheadOfUtc).time_since_epoch()); }
};

}  // namespace engine
