#pragma once

#include "physics/world/PhysicsWorld.h"

namespace N_game {

class BallLauncher;
class EnginePhysicsObject;

// Finds the aim whose flight comes nearest to a point, by trying flights on a board without pegs.
class AimSearch {
 public:
  static constexpr int maxFlights = 15;

  AimSearch();  // with the gravity that the active rules give now
  ~AimSearch();
  AimSearch(const AimSearch&) = delete;
  AimSearch& operator=(const AimSearch&) = delete;

  // In degrees. The flight may miss the point by the tolerance, as an angle about the pivot. The
  // launcher is left as it was turned for the last flight.
  float findAngle(BallLauncher& launcher, EnginePhysicsObject& hero, const engine::Vec3& point,
                  float tolerance) const;

 private:
  N_physics::PhysicsId _world;
};

}  // namespace N_game
