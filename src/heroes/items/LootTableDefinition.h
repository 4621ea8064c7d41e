#pragma once

#include "engine/data/Describe.h"

namespace N_game {

// What a chest may hold.
class LootTableDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<LootTableDefinition>&);
};

}  // namespace N_game
