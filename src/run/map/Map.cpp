/*
 * Stores a world as two flat arrays of equal size, one of optional rooms and one of biome numbers.
 * `cellOf` turns a position into an index for both, so bounds are tested in one place. Reads
 * outside of the grid give a null room or biome 0, and writes there are ignored, except that
 * `placeRoom` throws. Saving skips empty cells, since a room carries its own position.
 */
#include "run/map/Map.h"

#include "run_generated.h"

namespace N_game {
namespace {

constexpr std::uint32_t largestSide = 1024;  // far beyond any map; a damaged file may say more

}  // namespace

Map::Map(int rows, int columns)
    : _rows(rows), _columns(columns), _rooms(rows * columns), _biomes(rows * columns, 0) {}

// `x` is the row and `y` the column: with 7 columns, (2, 5) is cell 2 * 7 + 5 = 19. The negated
// tests also turn away NaN, which fails every comparison.
std::optional<std::size_t> Map::cellOf(engine::Vec2 position) const {
  if (!(position.x >= 0 && position.x < static_cast<float>(_rows))) return std::nullopt;
  if (!(position.y >= 0 && position.y < static_cast<float>(_columns))) return std::nullopt;
  return static_cast<std::size_t>(position.x) * _columns + static_cast<std::size_t>(position.y);
}

MapRoom* Map::getRoomFor(engine::Vec2 position) {
  const auto cell = cellOf(position);
  return cell && _rooms[*cell] ? &*_rooms[*cell] : nullptr;
}

const MapRoom* Map::getRoomFor(engine::Vec2 position) const {
  return const_cast<Map*>(this)->getRoomFor(position);
}

MapRoom& Map::placeRoom(MapRoom room) {
  const auto cell = cellOf(room.position);
  if (!cell) throw std::out_of_range("a room lies outside of its map");
  return _rooms[*cell].emplace(std::move(room));
}

void Map::removeRoom(engine::Vec2 position) {
  if (const auto cell = cellOf(position)) _rooms[*cell].reset();
}

int Map::getBiomeIndexFor(engine::Vec2 position) const {
  const auto cell = cellOf(position);
  return cell ? _biomes[*cell] : 0;
}

void Map::setBiomeIndex(engine::Vec2 position, int biome) {
  if (const auto cell = cellOf(position)) _biomes[*cell] = biome;
}

flatbuffers::Offset<N_saveData::MapSaveData> Map::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<flatbuffers::Offset<N_saveData::MapRoomSaveData>> rooms;
  for (const std::optional<MapRoom>& room : _rooms) {
    if (room) rooms.push_back(room->serialize(builder));
  }
  return N_saveData::CreateMapSaveDataDirect(builder, _rows, _columns, &rooms, &_biomes);
}

Map Map::deserialize(const N_saveData::MapSaveData& saved) {
  const std::uint32_t rows = saved.RowCount();
  const std::uint32_t columns = saved.ColumnCount();
  const auto* biomes = saved.BiomeGrid();
  // The sides are tested first, so the product is at most 1024 * 1024 and cannot overflow. Extra
  // biome entries are ignored.
  if (rows > largestSide || columns > largestSide || !biomes || biomes->size() < rows * columns) {
    throw std::runtime_error("the saved map has no sound size");
  }
  Map map(static_cast<int>(rows), static_cast<int>(columns));
  for (std::size_t i = 0; i < map._biomes.size(); ++i) {
    map._biomes[i] = biomes->Get(static_cast<flatbuffers::uoffset_t>(i));
  }
  if (const auto* rooms = saved.RoomGrid()) {
    // A saved room outside of the grid makes `placeRoom` throw.
    for (const auto* room : *rooms) map.placeRoom(MapRoom::deserialize(*room));
  }
  return map;
}

}  // namespace N_game
