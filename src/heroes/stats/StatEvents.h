#pragma once

#include "engine/objects/Life.h"
#include "heroes/stats/Stat.h"

namespace N_game {

class BoardActor;

struct ActorStatModifiedData {
  engine::Ref<BoardActor> instigator, source, target;
  Stat::E_Type type = Stat::E_Type::INVALID;
  float previousValue = 0;
  float newValue = 0;
  bool includeInBaseValue = false;
};

}  // namespace N_game
