#pragma once

#include <vector>

#include "engine/data/Asset.h"
#include "engine/data/Describe.h"

namespace N_game {

class BoardEventContext;
class Stat;

// Does one thing on the board. Its fields name the keys under which it finds whom to do it to.
class Action : public engine::Asset {
 public:
  static void describe(engine::Describe<Action>& type) { type.base<engine::Asset>(); }

  virtual void trigger(BoardEventContext& context) const = 0;
  virtual void getStats(std::vector<const Stat*>&) const {}  // the amounts that descriptions show
};

}  // namespace N_game
