#pragma once

#include "engine/data/Asset.h"
#include "engine/data/Describe.h"

namespace N_game {

class BoardEventContext;

// Answers yes or no about an event and the board as it stands. Shared, without a memory.
class Condition : public engine::Asset {
 public:
  static void describe(engine::Describe<Condition>& type) { type.base<engine::Asset>(); }
  virtual bool evaluate(const BoardEventContext& context) const = 0;
};

}  // namespace N_game
