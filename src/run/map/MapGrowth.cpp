/*
 * Grows rooms in the order in which their cells were first led to. `_open` is both the queue and
 * the record of cells seen, so a cell enters it once and grows at most once. For each cell,
 * `findCandidates` narrows a fixed list of sets of ways, `choose` draws one by the wanted number,
 * and the targets are opened in turn. `_ways` keeps the result as bits, which later rooms test for
 * crossings.
 */
#include "run/map/MapGrowth.h"

#include <bit>

#include "run/map/MapGenerationParameters.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// The ways that lead on from a room, one or two rows down and at most a column aside. A room lists
// its ways in this order.
enum Way : unsigned {
  Down1 = 1,
  Down2 = 2,
  Down1Left1 = 4,
  Down2Left1 = 8,
  Down1Right1 = 16,
  Down2Right1 = 32,
  Stands = 64  // not a way: set wherever there is a room
};
// As {rows, columns}. An offset's index is the number of its bit in `Way`: index 2 is {1, -1}, and
// 1 << 2 is `Down1Left1`. Both lists must change together.
constexpr engine::Vec2 offsets[] = {{1, 0}, {2, 0}, {1, -1}, {2, -1}, {1, 1}, {2, 1}};

constexpr unsigned allByOneRow = Down1 | Down1Left1 | Down1Right1;
constexpr unsigned allByTwoRows = Down2 | Down2Left1 | Down2Right1;
constexpr unsigned allToTheLeft = Down1Left1 | Down2Left1;
constexpr unsigned allToTheRight = Down1Right1 | Down2Right1;

// What a room may choose from. Draws are made among them in this order.
constexpr unsigned possibleOffsets[] = {Down1,
                                        Down2,
                                        Down2 | Down1Left1,
                                        Down2 | Down1Right1,
                                        Down2 | Down1Left1 | Down1Right1,
                                        Down1Left1,
                                        Down2Left1,
                                        Down1Right1,
                                        Down2Right1,
                                        Down1Left1 | Down1Right1,
                                        Down1Left1 | Down2Right1,
                                        Down2Left1 | Down1Right1,
                                        Down2Left1 | Down2Right1};

// A neighbour that has any of these ways rules out some of the room's own: they would cross.
struct Neighbour {
  int row, column;  // from the room
  unsigned has;
  unsigned rulesOut;
};
// For example, a left neighbour with `Down2Right1` ends two rows below this room, and a
// `Down1Left1` from here would cut through that way, so the second entry forbids it.
constexpr Neighbour neighbours[] = {
    {0, -1, Down2 | Down1Left1, Down1Left1},
    {0, -1, Down2Right1 | Down2Left1, Down1Left1 | Down2Left1},
    {-1, -1, Down2Left1, Down1Left1},
    {1, -1, Down1Left1, Down2Left1},
    {1, -1, Down1Right1, Down2Left1 | Down2Right1},
    {1, -1, Down2 | Down2Left1 | Down2Right1, Down2Left1},
    {0, 1, Down2 | Down1Right1, Down1Right1},
    {0, 1, Down2Left1 | Down2Right1, Down1Right1 | Down2Right1},
    {-1, 1, Down2Right1, Down1Right1},
    {1, 1, Down1Right1, Down2Right1},
    {1, 1, Down1Left1, Down2Left1 | Down2Right1},
    {1, 1, Down2 | Down2Left1 | Down2Right1, Down2Right1},
    {2, 0, Stands, Down1 | Down2Left1 | Down2Right1},
};

}  // namespace

MapGrowth::MapGrowth(Map& map, const MapGenerationParameters& parameters,
                     std::shared_ptr<MRandom> random)
    : _map(map),
      _parameters(parameters),
      _random(random),
      _connectionCounts(parameters.connectionCountWeights, random),
      _ways(map.rowCount() * map.columnCount()) {}

void MapGrowth::grow() {
  const bool isPuzzle = Profile::singleton()->isPuzzle();
  // `_open` gets longer during the loop, so its size is read anew each time. The cell is copied,
  // because adding to the vector may move its contents.
  for (std::size_t i = plantStartingRooms(); i < _open.size(); ++i) {
    const Cell cell = _open[i];
    if (cell.row >= _parameters.floorsPerWorld) continue;
    if (cell.column < 0 || cell.column >= _parameters.maxMapWidth) continue;
    // A map without starting rooms begins with three ways, outside of puzzles, and draws no count
    // for that room.
    growRoom(cell, i == 0 && !isPuzzle ? 3 : _connectionCounts.getNext());
  }
}

// Answers which of the open cells grows first.
int MapGrowth::plantStartingRooms() {
  const std::vector<MapRoom>& rooms = _parameters.startingRooms;
  open(rooms.empty() ? engine::Vec2(0, _parameters.maxMapWidth / 2) : rooms.front().position);
  for (const MapRoom& room : rooms) {
    place(room);
    for (auto exit : {MapRoom::E_Exit::Left, MapRoom::E_Exit::Middle, MapRoom::E_Exit::Right}) {
      if (room.hasExit(exit)) open(room.getDestinationFor(exit));
    }
  }
  return static_cast<int>(rooms.size());
}

void MapGrowth::growRoom(Cell cell, int connectionCount) {
  MapRoom room;
  room.position = engine::Vec2(cell.row, cell.column);
  findCandidates(cell);
  const Ways ways = choose(connectionCount);
  for (std::size_t way = 0; way < std::size(offsets); ++way) {
    if (ways & 1u << way) room.destinations.push_back(room.position + offsets[way]);
  }
  // Must come before `place`, which takes the room away. The order of the ways also decides which
  // target grows first.
  for (engine::Vec2 destination : room.destinations) open(destination);
  place(std::move(room));
}

void MapGrowth::findCandidates(Cell cell) {
  const auto [row, column] = cell;
  // An open cell right below takes the only way, and the tests further down are skipped.
  if (row + 1 < _parameters.floorsPerWorld && isOpen({row + 1, column})) {
    _candidates = {Down1};  // whatever crosses it
    return;
  }
  _candidates.assign(std::begin(possibleOffsets), std::end(possibleOffsets));
  if (row + 1 >= _parameters.floorsPerWorld) prune(allByOneRow);
  // A set is dropped as a whole if one of its ways is forbidden. With 10 floors, row 8 loses
  // `Down2 | Down1Left1` but keeps `Down1Left1`, and row 9 has nothing left, so its ways to the
  // boss are added after growth.
  if (row + 2 >= _parameters.floorsPerWorld) prune(allByTwoRows);
  if (column == 0) prune(allToTheLeft);
  if (column + 1 == _parameters.maxMapWidth) prune(allToTheRight);
  for (const Neighbour& other : neighbours) {
    if (waysFrom({row + other.row, column + other.column}) & other.has) prune(other.rulesOut);
  }
}

// As many ways as wanted, or the most that are left.
MapGrowth::Ways MapGrowth::choose(int connectionCount) {
  // If 3 are wanted and only pairs and single ways are left, a pair is drawn. Each way in a larger
  // set is also listed alone, so a room goes without ways only when no candidate is left, and then
  // nothing is drawn.
  for (int count = connectionCount; count >= 1; --count) {
    std::vector<Ways> found;
    std::copy_if(_candidates.begin(), _candidates.end(), std::back_inserter(found),
                 [&](Ways ways) { return std::popcount(ways) == count; });
    if (!found.empty()) return found[_random->Range(0, static_cast<int>(found.size()))];
  }
  return 0;
}

void MapGrowth::place(MapRoom room) {
  // The bits are worked out from the destinations, so starting rooms from the settings are
  // recorded like grown ones. `Stands` keeps the entry above 0 even for a room without ways.
  Ways ways = Stands;
  for (std::size_t way = 0; way < std::size(offsets); ++way) {
    if (room.hasConnectionTo(room.position + offsets[way])) ways |= 1u << way;
  }
  const auto row = static_cast<int>(room.position.x), column = static_cast<int>(room.position.y);
  _ways[row * _map.columnCount() + column] = ways;
  _map.placeRoom(std::move(room));
}

void MapGrowth::open(engine::Vec2 position) {
  const Cell cell{static_cast<int>(position.x), static_cast<int>(position.y)};
  if (!isOpen(cell)) _open.push_back(cell);
}

MapGrowth::Ways MapGrowth::waysFrom(Cell cell) const {
  if (cell.row < 0 || cell.row >= _parameters.floorsPerWorld) return 0;
  if (cell.column < 0 || cell.column >= _parameters.maxMapWidth) return 0;
  const Ways ways = _ways[cell.row * _map.columnCount() + cell.column];
  // A starting room whose cell was not opened does not count as a neighbour.
  return ways && isOpen(cell) ? ways : 0;
}

void MapGrowth::prune(Ways ways) {
  std::erase_if(_candidates, [&](Ways set) { return set & ways; });
}

}  // namespace N_game
