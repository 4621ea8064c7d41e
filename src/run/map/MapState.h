#pragma once

#include "run/map/Map.h"

namespace N_saveData {
struct MapStateSaveData;
}

namespace N_game {

// Where the run is on the act map.
class MapState {
 public:
  // At the start of a new map, one room on from the last one.
  MapState(Map map, int worldIndex, int previousRoomIndex);

  const Map& map() const { return _map; }
  int depth() const { return _depth; }
  int roomIndex() const { return _roomIndex; }  // counted on over all worlds
  const std::vector<engine::Vec2>& path() const { return _path; }
  engine::Vec2 currentPosition() const { return _path.back(); }
  engine::Vec2 previousPosition() const { return _path[_path.size() > 1 ? _path.size() - 2 : 0]; }

  MapRoom* currentRoom() { return _map.getRoomFor(currentPosition()); }
  const MapRoom* currentRoom() const { return _map.getRoomFor(currentPosition()); }
  int currentBiome() const { return _map.getBiomeIndexFor(currentPosition()); }
  bool isCurrentRoomOfBossVariety(int worldIndex) const;

  void onLevelCompleted(MapRoom::E_Exit exitTaken);

  flatbuffers::Offset<N_saveData::MapStateSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  static MapState deserialize(const N_saveData::MapStateSaveData& saved);  // throws when broken

 private:
  explicit MapState(Map map) : _map(std::move(map)) {}

  Map _map;
  std::vector<engine::Vec2> _path;
  int _depth = 1;
  int _roomIndex = 1;
};

}  // namespace N_game
