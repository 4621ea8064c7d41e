#pragma once

#include <vector>

#include "engine/data/Math.h"

// Flights that nothing stops, by the angle of the ballista: a table with a flight for every 0.02
// degrees. Each has a closed form, which is sooner worked out than a stored one is fetched.
class PreCalcTrajectoryCache {
 public:
  struct Launch {
    engine::Vec2 pivot{0};
    float reach = 0;  // from the pivot to where the hero lets go
    float speed = 0;
    engine::Vec2 gravity{0};
    float timePerDot = 0;
  };

  static int getDataPointIndexForAngle(float angle);

  // Fills in one position per dot, the first where the hero lets go.
  static void fly(float angle, const Launch& launch, std::vector<engine::Vec2>& positions);
};
