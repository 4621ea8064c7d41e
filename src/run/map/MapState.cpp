#include "run/map/MapState.h"

#include "run/dialogs/DialogFilter.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapParams.h"
#include "run/profile/Profile.h"
#include "run_generated.h"

namespace N_game {

MapState::MapState(Map map, int worldIndex, int previousRoomIndex)
    : _map(std::move(map)), _roomIndex(previousRoomIndex + 1) {
  int column = 0;
  while (column + 1 < _map.columnCount() && !_map.getRoomFor({0, column})) ++column;
  _path = {{0, column}};
  if (!Profile::singleton()->isPuzzle())
    _depth = worldIndex * (MapParams::parameters()->floorsPerWorld + 1) + 1;
}

bool MapState::isCurrentRoomOfBossVariety(int worldIndex) const {
  return _depth == _map.rowCount() * (Profile::singleton()->isPuzzle() ? 1 : worldIndex + 1);
}

void MapState::onLevelCompleted(MapRoom::E_Exit exitTaken) {
  ++_roomIndex;
  engine::Vec2 destination = currentRoom()->getDestinationFor(exitTaken);
  if (!_map.getRoomFor(destination)) destination = currentPosition();  // older saves have such ways
  const int rows = static_cast<int>(destination.x) - static_cast<int>(currentPosition().x);
  for (int i = 0; i < rows; ++i) {
    ++_depth;
    Profile::singleton()->setRunDialogFilter({DialogFilterKeys::Depth, std::to_string(_depth)});
  }
  _path.push_back(destination);
}

flatbuffers::Offset<N_saveData::MapStateSaveData> MapState::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  const auto map = _map.serialize(builder);
  std::vector<N_saveData::Vector2SaveData> path;
  for (const engine::Vec2& place : _path) path.emplace_back(place.x, place.y);
  return N_saveData::CreateMapStateSaveData(builder, map, builder.CreateVectorOfStructs(path),
                                            _depth, _roomIndex);
}

MapState MapState::deserialize(const N_saveData::MapStateSaveData& saved) {
  if (!saved.Map()) throw std::runtime_error("the saved run has no map");
  MapState state(Map::deserialize(*saved.Map()));
  if (const auto* path = saved.Path()) {
    for (const auto* place : *path) state._path.emplace_back(place->X(), place->Y());
  }
  if (state._path.empty() || !state.currentRoom()) {
    throw std::runtime_error("the saved run is nowhere on its map");
  }
  state._depth = saved.Depth();
  state._roomIndex = saved.RoomIndex();
  return state;
}

}  // namespace N_game
