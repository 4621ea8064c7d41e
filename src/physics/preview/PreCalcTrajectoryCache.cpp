#include "physics/preview/PreCalcTrajectoryCache.h"

#include <cmath>

#include "physics/launch/BallLauncher.h"

namespace {

using N_game::BallLauncher;

constexpr float spacing = 0.02f;  // degrees

}  // namespace

int PreCalcTrajectoryCache::getDataPointIndexForAngle(float angle) {
  const float inRange = std::clamp(angle, BallLauncher::MIN_ANGLE, BallLauncher::MAX_ANGLE);
  return static_cast<int>(std::nearbyint((inRange - BallLauncher::MIN_ANGLE) / spacing));
}

void PreCalcTrajectoryCache::fly(float angle, const Launch& launch,
                                 std::vector<engine::Vec2>& positions) {
  const int index = getDataPointIndexForAngle(angle);
  const float radians = glm::radians(BallLauncher::MIN_ANGLE + spacing * index);
  const engine::Vec2 direction(std::sin(radians), -std::cos(radians));
  const engine::Vec2 start = launch.pivot + direction * launch.reach;

  constexpr float h = N_physics::PhysicsWorld::substepDuration;
  const float substepsPerDot = launch.timePerDot / h;
  for (std::size_t dot = 0; dot < positions.size(); ++dot) {
    // A world shows its bodies one sub-step late.
    const float k = std::max(0.0f, dot * substepsPerDot - 1);
    positions[dot] =
        start + direction * (launch.speed * h * k) + launch.gravity * (h * h * k * (k + 1) / 2);
  }
}
