#include "physics/launch/AimSearch.h"

#include "physics/launch/BallLauncher.h"
#include "physics/launch/FreeFlight.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

using engine::Vec3;
using N_physics::FreeFlight;
using N_physics::PhysicsObject;

constexpr float sides = 65;        // x at which a flight has left the board
constexpr int maxSteps = 10 * 60;  // of a flight that a rule's gravity never lets come down

float squaredDistance(const Vec3& a, const Vec3& b) { return glm::dot(a - b, a - b); }

// Between straight down and the way from the pivot; to the left it is less than 0. Wind can carry a
// flight to the other side.
float degreesFromDown(const Vec3& pivot, const Vec3& point) {
  const Vec3 way = point - pivot;
  const float length = glm::length(way);
  if (length <= 0.00001f) return 0;
  return std::copysign(glm::degrees(std::acos(std::clamp(-way.y / length, -1.0f, 1.0f))), way.x);
}

Vec3 nearestPlace(FreeFlight flight, const Vec3& pivot, const Vec3& point) {
  const bool isPointRight = point.x > pivot.x;
  const auto isOver = [&](const Vec3& ball) {
    return ball.y < 0 || std::abs(ball.x) > sides ||
           (isPointRight ? ball.x > point.x : ball.x < point.x);
  };
  Vec3 nearest = flight.position();
  float least = squaredDistance(nearest, point);
  for (int i = 0; i < maxSteps && !isOver(flight.position()); ++i) {
    flight.step();
    const float distance = squaredDistance(flight.position(), point);
    if (distance >= least) continue;
    least = distance;
    nearest = flight.position();
  }
  return nearest;
}

}  // namespace

AimSearch::AimSearch() : _world(N_physics::PhysicsWorld::createWorld()) {
  N_physics::PhysicsWorld::getWorld(_world).setGravity(SimParams::gravity());
}

AimSearch::~AimSearch() { N_physics::PhysicsWorld::freeWorld(_world); }

float AimSearch::findAngle(BallLauncher& launcher, EnginePhysicsObject& hero, const Vec3& point,
                           float tolerance) const {
  const Vec3 pivot = launcher.getPivotPosition();
  const float wanted = degreesFromDown(pivot, point);
  const N_physics::PhysicsId ballId = hero.clonePhysicsObject(_world, pivot);
  const PhysicsObject* ball = PhysicsObject::getObject(ballId);
  if (!ball) return launcher.getFrameAngle();

  float low = BallLauncher::MIN_ANGLE, high = BallLauncher::MAX_ANGLE, angle = 0;
  for (int flights = 0; flights < maxFlights; ++flights) {
    launcher.sampleAnimationAtAngle(angle);
    const FreeFlight flight(*ball, launcher.getLaunchPosition(),
                            launcher.getLaunchSpeed() * launcher.getLaunchDirection());
    const float reached = degreesFromDown(pivot, nearestPlace(flight, pivot, point));
    if (std::abs(wanted - reached) < tolerance) break;
    (wanted > reached ? low : high) = angle;
    angle = (low + high) / 2;
  }
  PhysicsObject::freeObject(ballId);
  return angle;
}

}  // namespace N_game
