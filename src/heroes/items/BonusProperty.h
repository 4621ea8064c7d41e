#pragma once

#include "engine/data/Describe.h"

namespace N_game {

// An extra that an item or ability may carry.
class BonusProperty final : public engine::Asset {
 public:
  static void describe(engine::Describe<BonusProperty>&);
};

}  // namespace N_game
