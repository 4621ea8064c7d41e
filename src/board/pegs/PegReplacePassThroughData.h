#pragma once

#include <vector>

#include "engine/objects/Life.h"

namespace N_game {

class BuffInstance;

// What a peg hands on to the one that takes its place.
struct PegReplacePassThroughData {
  float health = 0;
  std::vector<engine::Ref<BuffInstance>> buffs;
};

}  // namespace N_game
