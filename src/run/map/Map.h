#pragma once

#include <optional>

#include "run/map/MapRoom.h"

namespace N_saveData {
struct MapSaveData;
}

namespace N_game {

// The rooms of one world, on a grid.
class Map {
 public:
  Map(int rows, int columns);

  int rowCount() const { return _rows; }
  int columnCount() const { return _columns; }

  MapRoom* getRoomFor(engine::Vec2 position);  // none in an empty cell, or outside
  const MapRoom* getRoomFor(engine::Vec2 position) const;
  MapRoom& placeRoom(MapRoom room);  // in the cell of its position
  void removeRoom(engine::Vec2 position);
  template <class Visitor>
  void forEachRoom(const Visitor& visitor);  // row by row
  int getBiomeIndexFor(engine::Vec2 position) const;
  void setBiomeIndex(engine::Vec2 position, int biome);

  flatbuffers::Offset<N_saveData::MapSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  static Map deserialize(const N_saveData::MapSaveData& saved);  // throws on a broken map

 private:
  std::optional<std::size_t> cellOf(engine::Vec2 position) const;

  int _rows;
  int _columns;
  std::vector<std::optional<MapRoom>> _rooms;
  std::vector<int> _biomes;
};

template <class Visitor>
void Map::forEachRoom(const Visitor& visitor) {
  for (std::optional<MapRoom>& room : _rooms) {
    if (room) visitor(*room);
  }
}

}  // namespace N_game
