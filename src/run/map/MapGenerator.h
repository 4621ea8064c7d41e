#pragma once

#include "run/map/Map.h"

namespace N_game {

class MapGenerationParameters;

// Makes the map of the profile's current world. The same seed always makes the same map; only a
// boss that rules put in another's place may differ.
class MapGenerator {
 public:
  // The map that the seed gives. With unlucky draws, its first room leads nowhere.
  static Map generate(const MapGenerationParameters& parameters, std::uint64_t seed);
  // A map whose every way leads to the world's end. Takes other seeds if the first room is stuck.
  static Map generateWalkable(const MapGenerationParameters& parameters, std::uint64_t seed);

  // Lets the rooms above lead to this one, where no other way is crossed.
  static void connectUpwards(Map& map, engine::Vec2 room);
  // Gives the biome to all cells in the square around `start` that have none yet.
  static void expandBiome(Map& map, engine::Vec2 start, int radius, int biomeIndex);
};

}  // namespace N_game
