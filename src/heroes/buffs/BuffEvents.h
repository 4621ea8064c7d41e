#pragma once

#include "engine/data/Enum.h"
#include "engine/objects/Life.h"

namespace N_game {

class BoardActor;
class BuffDefinition;

// What adding stacks to a buff came to.
ENGINE_ENUM(E_StackAdditionResult, int, None, NewStackAdded, StacksRefreshed)

struct BuffAppliedData {
  const BuffDefinition* definition = nullptr;
  const BuffDefinition* childDefinition = nullptr;
  engine::Ref<BoardActor> instigator, source, target;
  E_StackAdditionResult result = E_StackAdditionResult::None;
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
