#pragma once

#include "engine/objects/Life.h"

namespace N_game {

class Ability;
class AbilityInstance;
class BoardActor;

struct AbilitySlottedData {
  engine::Ref<AbilityInstance> ability;
  int slotIndex = 0;
};

struct AbilityReadyData {
  engine::Ref<BoardActor> user;
  const Ability* ability = nullptr;
};

struct AbilityUsedData {
  engine::Ref<BoardActor> user;
  const Ability* ability = nullptr;
};

struct AbilityDeactivatedData {
  engine::Ref<BoardActor> user;
  const Ability* ability = nullptr;
};

}  // namespace N_game
