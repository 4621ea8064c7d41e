#pragma once

#include "engine/objects/Life.h"

namespace N_game {

class BoardActor;
class BuffDefinition;

struct BuffAppliedData {
  const BuffDefinition* definition = nullptr;
  const BuffDefinition* childDefinition = nullptr;
  engine::Ref<BoardActor> instigator, source, target;
  int stacks = 0;
};

struct BuffRemovedData {
  const BuffDefinition* definition = nullptr;
  engine::Ref<BoardActor> target;
};

struct BuffFailedData {
  const BuffDefinition* definition = nullptr;
  engine::Ref<BoardActor> target;
};

struct BuffStacksRemovedData {
  const BuffDefinition* definition = nullptr;
  engine::Ref<BoardActor> target;
  int stackCount = 0;
};

}  // namespace N_game
