#pragma once

#include "app/random/MRandom.h"
#include "app/random/WeightedRandomBag.h"
#include "run/map/Map.h"

namespace N_game {

class MapGenerationParameters;

// Lets the rooms of a map grow downwards from its first one. Each chooses one to three ways on,
// from among those that cross no way of a room that stands already. The order of its draws is
// fixed: seeds are shared.
class MapGrowth {
 public:
  MapGrowth(Map& map, const MapGenerationParameters& parameters, std::shared_ptr<MRandom> random);

  void grow();

 private:
  struct Cell {
    int row, column;
    friend bool operator==(const Cell&, const Cell&) = default;
  };
  using Ways = unsigned;  // a bit for each of the six

  int plantStartingRooms();
  void growRoom(Cell place, int connectionCount);
  void findCandidates(Cell place);
  Ways choose(int connectionCount);
  void place(MapRoom room);

  bool isOpen(Cell cell) const {
    return std::find(_open.begin(), _open.end(), cell) != _open.end();
  }
  void open(engine::Vec2 position);
  Ways waysFrom(Cell cell) const;
  void prune(Ways ways);  // keeps the sets without any of them

  Map& _map;
  const MapGenerationParameters& _parameters;
  std::shared_ptr<MRandom> _random;
  N_application::WeightedRandomBag _connectionCounts;
  std::vector<Cell> _open;        // seen so far, also outside of the map; each grows in its turn
  std::vector<Ways> _ways;        // by cell, of the rooms that stand
  std::vector<Ways> _candidates;  // of the room that is growing
};

}  // namespace N_game
