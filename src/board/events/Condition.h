#pragma once

#include "engine/data/Asset.h"
#include "engine/data/Describe.h"

namespace N_game {

class BoardEventContext;
class ContextKey;

// Answers yes or no about an event and the board as it stands. Shared, without a memory.
class Condition : public engine::Asset {
 public:
  static void describe(engine::Describe<Condition>& type) { type.base<engine::Asset>(); }
  virtual bool evaluate(const BoardEventContext& context) const = 0;

  // The key of the only actor for whom it can hold, if it begins by asking for that. All others
  // needn't be asked.
  virtual const ContextKey* onlyFor() const { return nullptr; }

  // Whether it holds for everything that happens to SELF. A trigger that asks no more than this may
  // set itself off again and again.
  virtual bool holdsForAllOfSelf() const { return false; }
};

}  // namespace N_game
