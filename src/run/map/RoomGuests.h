#pragma once

#include "engine/data/Math.h"
#include "run/map/NodeObjectives.h"

namespace N_game {

class NodeDefinition;

// Whom a door shows of those who live behind it. They come onto the board before all others, so
// that the door keeps its word.
struct RoomGuests {
  using Groups = std::vector<const ObjectiveGroup*>;

  // Of an ordinary room of the current map, from the run's seed and the place alone; none for any
  // other, or where somebody else decides what is played.
  static Groups of(engine::Vec2 place, int roomIndex);
  // All that can come into a room, by the rules of this run.
  static const std::vector<ObjectiveGroup>& groupsOf(const NodeDefinition& node, int world,
                                                     bool isByRules);
};

}  // namespace N_game
