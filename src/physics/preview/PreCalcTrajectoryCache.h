#pragma once

#include <vector>

#include "engine/data/Math.h"

// Flights that nothing stops, one for every 0.02 degrees that the ballista can turn. In spite of
// the name none is stored: a formula gives a flight faster than memory would.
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
