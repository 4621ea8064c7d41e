#pragma once

#include "services/leaderboards/DatabaseEntry.h"

namespace N_game {

// A finished run on its way to the records.
struct PlayerInfoSnapshot : DatabaseEntry {
  bool shouldSkipPublish = false;  // kept as if it had been published
};

}  // namespace N_game
