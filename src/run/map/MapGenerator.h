#pragma once

#include "run/map/Map.h"

namespace N_game {

class MapGenerationParameters;

// Makes the map of the profile's current world. The same seed always makes the same map; only a
// boss that rules put in another's place may differ.
class MapGenerator {
 public:
  // As it grows. With unlucky draws its first room leads nowhere, or to rooms that have gone.
  static Map generate(const MapGenerationParameters& parameters, std::uint64_t seed);
  // Whose every way leads to the world's end: another seed follows where the first room is stuck.
  static Map generateWalkable(const MapGenerationParameters& parameters, std::uint64_t seed);

  // Lets the rooms above lead to this one, where no other way is crossed.
  static void connectUpwards(Map& map, engine::Vec2 room);
  // Fills what is left of the square around a place.
  static void expandBiome(Map& map, engine::Vec2 start, int radius, int biomeIndex);
};

}  // namespace N_game
