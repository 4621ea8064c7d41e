#pragma once

#include "engine/data/Describe.h"
#include "engine/data/Math.h"

namespace N_game {

// How the world of the board behaves.
class SimDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<SimDefinition>&);

  float defaultSimTime = 1;
  float fastforwardSimTime = 2;
  engine::Vec3 gravity{0, -125, 0};
  float launchImpulseMagnitude = 200;
  float ballRadius = 1.5f;
  float wallDistance = -59.5f;  // x of the left wall; the right one mirrors it
  float floorY = 0;
  float finaleFloorY = 4;  // what flies below it has left the world
  float ceilingY = 130;
  engine::Vec3 exitRightOffset{14.5f, 0, 0};  // x: half the width of the cushion's mouth
  float exitTraversalTime = 2.5f;  // seconds that the cushion takes from one end to the other
  engine::Vec3 exitStartPosition{-46, 0, 0};
  engine::Vec3 exitEndPosition{46, 0, 0};
  int maximumHeroCollisionsWithDeadPeg = 5;

 private:
  void check(const engine::Value& where) const;
};

// The simulation's tuning, as the active rules change it.
class SimParams {
 public:
  static void setDefinition(const SimDefinition* definition) { _definition = definition; }

  static float defaultSimTime() { return definition().defaultSimTime; }
  static float fastforwardSimTime() { return definition().fastforwardSimTime; }
  static engine::Vec3 gravity();
  static float launchImpulseMagnitude() { return definition().launchImpulseMagnitude; }
  static float ballRadius() { return definition().ballRadius; }
  static float wallDistance() { return definition().wallDistance; }
  static float floorY() { return definition().floorY; }
  static float finaleFloorY() { return definition().finaleFloorY; }
  static float ceilingY() { return definition().ceilingY; }
  static engine::Vec3 exitRightOffset() { return definition().exitRightOffset; }
  static float exitTraversalTime() { return definition().exitTraversalTime; }
  static engine::Vec3 exitStartPosition() { return definition().exitStartPosition; }
  static engine::Vec3 exitEndPosition() { return definition().exitEndPosition; }
  static int maximumHeroCollisionsWithDeadPeg() {
    return definition().maximumHeroCollisionsWithDeadPeg;
  }

 private:
  static const SimDefinition& definition();
  static const SimDefinition* _definition;
};

}  // namespace N_game
