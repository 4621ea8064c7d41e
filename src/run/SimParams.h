#pragma once

#include "engine/data/Describe.h"
#include "engine/data/Math.h"

namespace N_game {

// How the world of the board behaves.
class SimDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<SimDefinition>&);

  float defaultSimTime = 1;
  engine::Vec3 gravity{0, -125, 0};
  float launchImpulseMagnitude = 200;
  float ballRadius = 1.5f;
  float wallDistance = -59.5f;  // x of the left wall; the right one mirrors it
};

// The simulation's tuning, as the active rules change it.
class SimParams {
 public:
  static void setDefinition(const SimDefinition* definition) { _definition = definition; }

  static float defaultSimTime() { return definition().defaultSimTime; }
  static engine::Vec3 gravity();
  static float launchImpulseMagnitude() { return definition().launchImpulseMagnitude; }
  static float ballRadius() { return definition().ballRadius; }
  static float wallDistance() { return definition().wallDistance; }

 private:
  static const SimDefinition& definition();
  static const SimDefinition* _definition;
};

}  // namespace N_game
