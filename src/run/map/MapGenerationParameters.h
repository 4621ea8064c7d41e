#pragma once

#include "app/random/WeightedRandomBag.h"
#include "run/map/MapRoom.h"

namespace N_game {

// Save files hold these numbers.
ENGINE_ENUM(E_BiomeType, int, ERT_INVALID = -1, ERT_ORCS, ERT_SPIDERS, ERT_SKELETONS, ERT_COUNT)

// How the maps of a run are made. Rooms of a kind lie a number of free rooms apart, drawn between
// the two of its `...PlacementMinMax`.
class MapGenerationParameters final : public engine::Asset {
 public:
  static constexpr unsigned C_NUM_WORLDS = 3;
  struct BiomeRow {
    static void describe(engine::Describe<BiomeRow>&);
    std::vector<int> indices;  // by column
  };
  static void describe(engine::Describe<MapGenerationParameters>&);

  bool test_EliteRoomsOnly = false;  // makes test_EliteRoom of all rooms that may be special
  SpecialRoomDefinition test_EliteRoom;
  int maxMapWidth = 0;     // columns
  int floorsPerWorld = 0;  // ordinary rows; the world's last room lies below them
  int runReviewFloor = 0;  // the review comes once the hero is past this row
  int numberOfWorlds = 0;
  int startingWorld = 0;
  std::vector<int> floorsForEliteBand;  // rows of elite rooms; the first from the third world on
  std::vector<SpecialRoomDefinition> bossRooms;  // by world
  std::vector<WeightedValue> connectionCountWeights;
  std::vector<SpecialRoomDefinition> specialRooms;  // treasure rooms to choose from
  engine::Vec2 specialRoomPlacementMinMax{0};
  engine::Vec2 eliteRoomPlacementMinMax{0};
  engine::Vec2 chaosRoomPlacementMinMax{0};
  SpecialRoomDefinition chaosRoomDef;
  std::vector<E_BiomeType> biomeTypesToInclude;  // where the weights below name none
  int numberOfBiomeBlooms = 0;
  int biomeStartRadius = 0;
  std::vector<WeightedValue> biomeRoomCountWeights;
  std::vector<MapRoom> startingRooms;  // the map grows from them, or else from its first room
  std::vector<BiomeRow> biomeOverrides;

 private:
  void check(const engine::Value& where) const;
};

}  // namespace N_game
