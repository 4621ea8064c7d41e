#pragma once

#include "run/map/MapRoom.h"

namespace N_game {

// How the maps of a run are made.
class MapGenerationParameters final : public engine::Asset {
 public:
  static void describe(engine::Describe<MapGenerationParameters>&);

  int maxMapWidth = 5;      // columns
  int floorsPerWorld = 14;  // ordinary rows; the world's last room lies below them
  int runReviewFloor = 6;   // the review comes once the hero is past this row
  int numberOfWorlds = 3;
  int startingWorld = 0;
  std::vector<SpecialRoomDefinition> bossRooms;     // by world
  std::vector<SpecialRoomDefinition> specialRooms;  // treasure rooms to choose from
  int numberOfBiomes = 3;
};

}  // namespace N_game
