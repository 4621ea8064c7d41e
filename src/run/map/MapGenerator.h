#pragma once

#include "run/map/Map.h"

namespace N_game {

class MapGenerationParameters;

// Makes the map of a world. The same seed always makes the same map.
class MapGenerator {
 public:
  static Map generate(const MapGenerationParameters& parameters, std::uint64_t seed, int world);
};

}  // namespace N_game
