#pragma once

#include "engine/data/Describe.h"

namespace N_game {

// Something a hero or monster can do.
class Ability final : public engine::Asset {
 public:
  static void describe(engine::Describe<Ability>&);

  int assetIndex = 0;  // names it on the leaderboards
};

}  // namespace N_game
