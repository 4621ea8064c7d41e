/*
 * Builds a world's map from a seed. Rooms grow downwards first, then the boss room goes below
 * them, biomes spread over the cells, ways to the boss are added, dead ends are taken out, and
 * special rooms are dealt to what remains. The steps share one random stream, so a draw added,
 * dropped or moved in one step changes all that is drawn after it. `generateWalkable` repeats the
 * whole with further seeds until the first row leads on.
 */
#include "run/map/MapGenerator.h"

#include "engine/objects/Engine.h"
#include "engine/system/Log.h"
#include "engine/system/Random.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapGrowth.h"
#include "run/map/SpecialRooms.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// Marks a cell that no bloom has reached. It cannot be 0, which is a biome and also the answer for
// cells outside of the map.
constexpr int noBiome = -1;

SpecialRoomDefinition bossRoom(const MapGenerationParameters& parameters) {
  const Profile& profile = *Profile::singleton();
  const int world = profile.currentWorldIndexModEndless();
  // A world index past the end of the list gets the last boss room.
  SpecialRoomDefinition room =
      parameters.bossRooms[std::min<std::size_t>(world, parameters.bossRooms.size() - 1)];
  // Rules are applied in turn, so if several name this world, the last one decides.
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    for (const BossNodeOverrides& change : rule.bossNodeOverrides) {
      const int options = static_cast<int>(change.bossNodeOptions.size());
      if (change.worldIndex != world || options == 0) continue;
      // The first option is the old boss. A hero's first run at this rank brings a new one.
      const bool isFirstTime =
          profile.currentWorldIndex() == 0 && profile.activeRunDetails()->encoreRank() == 1 &&
          profile.isFirstTimePlayingEncoreRank(static_cast<int>(profile.heroType()), 1);
      // With 3 options, a first run chooses from index 1 on and other runs from 0 on. A single
      // option has index 0, which the second `min` argument keeps in range.
      const int first = std::min(isFirstTime ? 1 : 0, options - 1);
      // Draws from the engine's random numbers and not from the map's, so the choice leaves the
      // seeded stream untouched.
      const int chosen = engine::services().random.range(first, options);
      room = {E_SpecialRoomType::Elite, change.bossNodeOptions[chosen]};
    }
  });
  return room;
}

void placeWorldEndRoom(Map& map, const MapGenerationParameters& parameters) {
  MapRoom room;
  // Row `floorsPerWorld` is the extra one that `generate` adds to the map. The column, 3 in a map
  // of width 7, must be the same as in `generate` and `closeShortcutToLastBoss`, which work it out
  // again.
  room.position = engine::Vec2(parameters.floorsPerWorld, parameters.maxMapWidth / 2);
  room.specialRoomDef = bossRoom(parameters);
  room.isWorldEndRoom = true;
  map.placeRoom(std::move(room));
}

// Biomes spread from a few places until they meet.
class Biomes {
 public:
  Biomes(Map& map, const MapGenerationParameters& parameters, std::shared_ptr<MRandom> random)
      : _map(map),
        _parameters(parameters),
        _random(random),
        _bag(parameters.biomeRoomCountWeights, random) {}

  void spread() {
    // A new map is filled with 0, so its cells must be cleared before `expandBiome` sees them as
    // free. The boss's row is not cleared and keeps 0 unless an override changes it.
    forEachCell([&](engine::Vec2 cell) { _map.setBiomeIndex(cell, noBiome); });
    for (int i = 0; i < _parameters.numberOfBiomeBlooms; ++i) {
      const int row = _random->Range(0, _parameters.floorsPerWorld);
      const int column = _random->Range(0, _parameters.maxMapWidth);
      // The place must be stored before `grow`, which looks it up by index.
      _blooms.emplace_back(row, column);
      grow(i, _parameters.biomeStartRadius);
    }
    // All blooms widen by one cell per round, so neighbours meet about halfway. Within a round the
    // earlier bloom takes a cell that both reach.
    for (int radius = _parameters.biomeStartRadius + 1; isAnyCellLeft(); ++radius) {
      for (int i = 0; i < _parameters.numberOfBiomeBlooms; ++i) grow(i, radius);
    }
    overrideRows();
  }

 private:
  template <class Visitor>
  void forEachCell(const Visitor& visitor) const {
    for (int row = 0; row < _parameters.floorsPerWorld; ++row) {
      for (int column = 0; column < _parameters.maxMapWidth; ++column) visitor({row, column});
    }
  }

  bool isAnyCellLeft() const {
    bool isAny = false;
    forEachCell([&](engine::Vec2 cell) { isAny |= _map.getBiomeIndexFor(cell) == noBiome; });
    return isAny;
  }

  // With weights, a biome is drawn on each call, even if no cell is free, so the rings of one
  // bloom can differ. Without them a bloom keeps its type: of 3 types, bloom 4 has type 4 % 3 = 1.
  void grow(int bloom, int radius) {
    const auto& types = _parameters.biomeTypesToInclude;
    const int biome =
        _bag.getValuesLength() > 0 ? _bag.getNext() : static_cast<int>(types[bloom % types.size()]);
    MapGenerator::expandBiome(_map, _blooms[bloom], radius, biome);
  }

  // Runs last, so that its values replace the spread ones. Columns beyond the map are ignored by
  // `setBiomeIndex`.
  void overrideRows() {
    for (std::size_t row = 0; row < _parameters.biomeOverrides.size(); ++row) {
      const std::vector<int>& indices = _parameters.biomeOverrides[row].indices;
      for (std::size_t column = 0; column < indices.size(); ++column) {
        _map.setBiomeIndex({row, column}, indices[column]);
      }
    }
  }

  Map& _map;
  const MapGenerationParameters& _parameters;
  std::shared_ptr<MRandom> _random;
  N_application::WeightedRandomBag _bag;
  std::vector<engine::Vec2> _blooms;
};

// Removes rooms that lead nowhere, beginning at the world's end. In the last four rows, rooms get
// more ways first, so that fewer are lost. The first room stays, even if a way of it leads nowhere.
void removeDeadEnds(Map& map, const MapGenerationParameters& parameters) {
  const int last = parameters.floorsPerWorld - 1;
  // Ways lead downwards, so going from the bottom up settles a row's targets before the row itself
  // is judged. A removal is thus noticed by the rooms above it in the same pass.
  for (int row = last; row >= 1; --row) {
    for (int column = 0; column < parameters.maxMapWidth; ++column) {
      MapRoom* room = map.getRoomFor({row, column});
      if (!room) continue;
      if (row > last - 4) MapGenerator::connectUpwards(map, room->position);
      std::erase_if(room->destinations, [&](auto way) { return !map.getRoomFor(way); });
      if (room->destinations.empty()) map.removeRoom({row, column});
    }
  }
}

// In the third world, the way to the boss that skips the last row is closed.
void closeShortcutToLastBoss(Map& map, const MapGenerationParameters& parameters) {
  const int floors = parameters.floorsPerWorld, middle = parameters.maxMapWidth / 2;
  if (floors < 4 || Profile::singleton()->currentWorldIndexModEndless() != 2) return;
  MapRoom* room = map.getRoomFor({floors - 2, middle});
  // Counted after the dead ends are gone, so a room whose only way left is the one to the boss
  // keeps it.
  if (!room || room->destinations.size() < 2) return;
  const auto way =
      std::find(room->destinations.begin(), room->destinations.end(), engine::Vec2(floors, middle));
  if (way != room->destinations.end()) room->destinations.erase(way);
}

}  // namespace

Map MapGenerator::generate(const MapGenerationParameters& parameters, std::uint64_t seed) {
  Map map(parameters.floorsPerWorld + 1, parameters.maxMapWidth);
  const auto random = std::make_shared<MRandom>(seed);
  random->SetDebugId("Map");
  MapGrowth growth(map, parameters, random);
  Biomes biomes(map, parameters, random);  // each draws for its bag first
  growth.grow();
  // Must come before `removeDeadEnds`: without a room at the end, the ways to it would count as
  // leading nowhere, and the loss would spread upwards.
  placeWorldEndRoom(map, parameters);
  biomes.spread();
  connectUpwards(map, {parameters.floorsPerWorld, parameters.maxMapWidth / 2});
  removeDeadEnds(map, parameters);
  closeShortcutToLastBoss(map, parameters);
  SpecialRooms(map, parameters, *random).place();
  return map;
}

Map MapGenerator::generateWalkable(const MapGenerationParameters& parameters, std::uint64_t seed) {
  constexpr int tries = 300;  // of one seed after the other, until a map is as it should be
  // Each next seed is drawn from the last, so one starting seed gives the same series of tries.
  for (int i = 0; i < tries; ++i, seed = MRandom(seed).Next()) {
    Map map = generate(parameters, seed);
    bool isWalkable = true;
    for (int column = 0; column < map.columnCount(); ++column) {
      MapRoom* room = map.getRoomFor({0, column});
      if (!room) continue;
      // `removeDeadEnds` stops above row 0, so the first row may still list removed rooms. They
      // are taken out here, and a room with no way left spoils the try.
      std::erase_if(room->destinations, [&](auto way) { return !map.getRoomFor(way); });
      isWalkable &= !room->destinations.empty();
    }
    if (isWalkable) return map;
  }
  engine::log().error("no map leads to its end; check its MapGenerationParameters");
  // Reached with a seed that has not been tested, so this map may be stuck.
  return generate(parameters, seed);
}

void MapGenerator::connectUpwards(Map& map, engine::Vec2 room) {
  const auto at = [&](int rows, int columns) {
    return map.getRoomFor(room + engine::Vec2(rows, columns));
  };
  const auto lead = [&](MapRoom* from) { from->destinations.push_back(room); };
  // The nearest room straight above gets the way. The one two rows up is used only if the cell
  // between is empty, as its way would run through that cell.
  if (at(-1, 0)) {
    lead(at(-1, 0));
  } else if (at(-2, 0)) {
    lead(at(-2, 0));
  }
  for (int side : {-1, 1}) {
    const float column = room.y + static_cast<float>(side);
    // A room beside this one is skipped over, as ways from its side could cross those that lead to
    // it.
    if (column < 0 || column >= static_cast<float>(map.columnCount()) || at(0, side)) continue;
    MapRoom* above = at(-1, side);
    // A room diagonally above that already passes this one, to the cell below it, gets no way
    // here. The one two rows up on that side stands in only if both cells it would pass are empty.
    if (above && !above->hasConnectionTo(room + engine::Vec2(1, 0))) {
      lead(above);
    } else if (at(-2, side) && !at(-1, 0) && !above) {
      lead(at(-2, side));
    }
  }
}

void MapGenerator::expandBiome(Map& map, engine::Vec2 start, int radius, int biomeIndex) {
  const int startRow = static_cast<int>(start.x), startColumn = static_cast<int>(start.y);
  // The square is cut off at the map's edges: around (2, 5) with radius 2 and 7 columns, it covers
  // rows 0 to 4 and columns 3 to 6.
  const int lastRow = std::min(startRow + radius, map.rowCount() - 1);
  const int lastColumn = std::min(startColumn + radius, map.columnCount() - 1);
  for (int row = std::max(0, startRow - radius); row <= lastRow; ++row) {
    for (int column = std::max(0, startColumn - radius); column <= lastColumn; ++column) {
      const engine::Vec2 cell(row, column);
      if (map.getBiomeIndexFor(cell) == noBiome) map.setBiomeIndex(cell, biomeIndex);
    }
  }
}

}  // namespace N_game
