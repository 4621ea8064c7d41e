#include "run/map/MapGenerator.h"

#include "app/random/MRandom.h"
#include "run/map/MapGenerationParameters.h"

namespace N_game {
namespace {

constexpr int roomsBetweenSpecials = 4;

class Generation {
 public:
  Generation(const MapGenerationParameters& parameters, std::uint64_t seed)
      : _parameters(parameters),
        _random(seed),
        _map(parameters.floorsPerWorld + 1, parameters.maxMapWidth) {
    _random.SetDebugId("Map");
  }

  // Three walks from the first room down to the last one; where they meet, the ways part and join.
  Map run(int world) {
    const int middle = _parameters.maxMapWidth / 2;
    place(0, middle);
    for (int walk = 0; walk < 3; ++walk) {
      int column = middle;
      for (int row = 1; row <= _parameters.floorsPerWorld; ++row) {
        const bool isLast = row == _parameters.floorsPerWorld;
        const int next = isLast ? towards(column, middle) : stepAside(column, row, middle);
        connect(row - 1, column, row, next);
        column = next;
      }
    }
    finishLastRoom(world, middle);
    return std::move(_map);
  }

 private:
  static int towards(int column, int target) {
    return column + (column < target) - (column > target);
  }

  // Near the world's end the ways come together again.
  int stepAside(int column, int row, int middle) {
    const int rowsLeft = _parameters.floorsPerWorld - row;
    const int next = std::clamp(column + _random.Range(-1, 2), 0, _parameters.maxMapWidth - 1);
    return std::abs(next - middle) > rowsLeft ? towards(column, middle) : next;
  }

  MapRoom& place(int row, int column) {
    const engine::Vec2 position(row, column);
    if (MapRoom* room = _map.getRoomFor(position)) return *room;
    _map.setBiomeIndex(position, _random.Range(0, _parameters.numberOfBiomes));
    MapRoom room;
    room.position = position;
    if (row > 2 && row < _parameters.floorsPerWorld) makeSpecial(room);
    return _map.placeRoom(std::move(room));
  }

  void makeSpecial(MapRoom& room) {
    if (++_ordinaryRooms < roomsBetweenSpecials) return;
    _ordinaryRooms = 0;
    room.specialRoomDef = std::make_shared<SpecialRoomDefinition>();
    room.specialRoomDef->roomType = E_SpecialRoomType::Elite;
    const auto& treasures = _parameters.specialRooms;
    if (!treasures.empty() && _random.Range(0, 2) == 0) {
      *room.specialRoomDef = treasures[_random.Range(0, static_cast<int>(treasures.size()))];
    }
  }

  void connect(int fromRow, int fromColumn, int toRow, int toColumn) {
    place(toRow, toColumn);
    const engine::Vec2 destination(toRow, toColumn);
    auto& ways = place(fromRow, fromColumn).destinations;
    if (std::find(ways.begin(), ways.end(), destination) == ways.end()) ways.push_back(destination);
  }

  void finishLastRoom(int world, int middle) {
    MapRoom& last = place(_parameters.floorsPerWorld, middle);
    last.isWorldEndRoom = true;
    const auto& bosses = _parameters.bossRooms;
    if (bosses.empty()) return;
    last.specialRoomDef = std::make_shared<SpecialRoomDefinition>(bosses[world % bosses.size()]);
  }

  const MapGenerationParameters& _parameters;
  N_application::MRandom _random;
  Map _map;
  int _ordinaryRooms = 0;
};

}  // namespace

Map MapGenerator::generate(const MapGenerationParameters& parameters, std::uint64_t seed,
                           int world) {
  return Generation(parameters, seed).run(world);
}

}  // namespace N_game
