#pragma once

#include "run/map/Map.h"

namespace N_game {

// How often doors give a choice on the way to a map's boss, for a hero who takes any of them.
struct MapChoices {
  static MapChoices of(const Map& map);
  // What a door's sign says of the room behind it: its kind, its land, or the boss.
  static int signOf(const Map& map, engine::Vec2 place);
  // Of doors side by side with the same sign, one stays, and with it all that it leads to.
  static void closeTwinDoors(Map& map);

  double share() const { return steps > 0 ? choices / steps : 1; }

  double steps = 0;        // without the one to the boss, who has a door of his own
  double choices = 0;      // of them: between rooms that differ
  double twins = 0;        // of them: with two doors that say the same
  int longestWithout = 0;  // steps in a row, the boss's among them
};

}  // namespace N_game
