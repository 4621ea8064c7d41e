#include "autoplay/surveys/MapChoices.h"

#include <map>
#include <set>

namespace N_game {
namespace {

// What a door's sign says of the room behind it: its kind, its land, or the boss.
int signOf(const Map& map, engine::Vec2 place) {
  const MapRoom* room = map.getRoomFor(place);
  if (room && room->isWorldEndRoom) return -1 - static_cast<int>(E_SpecialRoomType::COUNT);
  const bool isSpecial = room && room->specialRoomDef;
  return isSpecial ? -1 - static_cast<int>(room->specialRoomDef->roomType)
                   : map.getBiomeIndexFor(place);
}

}  // namespace

// Ways only lead down, so row by row all that lead to a room are known before it.
MapChoices MapChoices::of(const Map& map) {
  struct Arrival {
    double chance = 0;
    int without = 0;  // the most steps in a row that gave no choice, until here
  };
  MapChoices sum;
  std::map<std::pair<int, int>, Arrival> arrivals;
  const auto at = [&](engine::Vec2 place) -> Arrival& {
    return arrivals[{static_cast<int>(place.x), static_cast<int>(place.y)}];
  };
  bool isBegun = false;
  for (int row = 0; row < map.rowCount(); ++row) {
    for (int column = 0; column < map.columnCount(); ++column) {
      const MapRoom* room = map.getRoomFor({row, column});
      if (!room || room->destinations.empty()) continue;
      if (!std::exchange(isBegun, true)) at(room->position).chance = 1;
      const Arrival here = at(room->position);
      std::set<std::pair<float, float>> doors;
      std::set<int> signs;
      bool leadsToBoss = false;
      for (const engine::Vec2& next : room->destinations) {
        const MapRoom* behind = map.getRoomFor(next);
        leadsToBoss |= behind && behind->isWorldEndRoom;
        doors.insert({next.x, next.y});
        signs.insert(signOf(map, next));
      }
      const bool isChoice = signs.size() > 1;
      if (isChoice || !leadsToBoss) sum.steps += here.chance;
      if (isChoice) sum.choices += here.chance;
      if (signs.size() < doors.size()) sum.twins += here.chance;
      const int without = isChoice ? 0 : here.without + 1;
      sum.longestWithout = std::max(sum.longestWithout, without);
      for (const auto& [x, y] : doors) {
        Arrival& there = at({x, y});
        there.chance += here.chance / static_cast<double>(doors.size());
        there.without = std::max(there.without, without);
      }
    }
  }
  return sum;
}

}  // namespace N_game
