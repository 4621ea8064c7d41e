#pragma once

#include <memory>
#include <vector>

namespace N_game {

class BuffInstance;

// What a peg hands on to the one that takes its place.
struct PegReplacePassThroughData {
  float health = 0;
  std::vector<std::shared_ptr<BuffInstance>> buffs;
};

}  // namespace N_game
