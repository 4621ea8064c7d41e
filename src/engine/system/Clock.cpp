#include "engine/system/Clock.h"

#include <ctime>

namespace engine {
namespace {

constexpr std::int64_t ticksToUnixEpoch = 621'355'968'000'000'000;

// A frame that took longer (a dragged window, a sleeping machine) does not make the game jump.
constexpr float longestFrame = 0.25f;

}  // namespace

std::int64_t ticksSinceYearOne(LocalTime time) {
  return time.time_since_epoch().count() + ticksToUnixEpoch;
}
std::int64_t ticksSinceYearOne(UtcTime time) {
  return time.time_since_epoch().count() + ticksToUnixEpoch;
}

LocalTime localTimeAt(std::uint64_t ticks) {
  constexpr std::uint64_t last = 3'155'378'975'999'999'999;
  return LocalTime(Ticks(static_cast<std::int64_t>(std::min(ticks, last)) - ticksToUnixEpoch));
}

RealClock::RealClock() : _start(std::chrono::steady_clock::now()), _frame(_start) {}

void RealClock::nextFrame() {
  const auto now = std::chrono::steady_clock::now();
  _frameTime = std::min(longestFrame, std::chrono::duration<float>(now - _frame).count());
  _frame = now;
}

double RealClock::sinceStart() const {
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - _start).count();
}

UtcTime RealClock::utcNow() const {
  return std::chrono::time_point_cast<Ticks>(std::chrono::system_clock::now());
}

LocalTime RealClock::localNow() const {
  const UtcTime utc = utcNow();
  const std::time_t seconds =
      std::chrono::duration_cast<std::chrono::seconds>(utc.time_since_epoch()).count();
  std::tm local{};
  localtime_r(&seconds, &local);
  return LocalTime(utc.time_since_epoch() + std::chrono::seconds(local.tm_gmtoff));
}

void StillClock::nextFrame() {
  seconds += step;
  local += std::chrono::duration_cast<Ticks>(std::chrono::duration<double>(step));
}

}  // namespace engine
