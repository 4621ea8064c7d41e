#pragma once

#include "run/map/Map.h"

namespace N_game {

// How often doors give a choice on the way to a map's boss, for a hero who takes any of them.
struct MapChoices {
  static MapChoices of(const Map& map);

  double steps = 0;        // without the one to the boss, who has a door of his own
  double choices = 0;      // of them: between rooms that differ
  double twins = 0;        // of them: with two doors that say the same
  int longestWithout = 0;  // steps in a row, the boss's among them
};

}  // namespace N_game
