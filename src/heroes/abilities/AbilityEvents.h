#pragma once

#include "engine/data/Enum.h"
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
  bool isAimedAgain = false;  // after an interruption: the board has answered this use already
};

struct AbilityUseFailedData {
  ENGINE_MEMBER_ENUM(E_Reason, int, InsufficientMana, InsufficientHealth)
  E_Reason reason = E_Reason::InsufficientMana;
};

struct AbilityDeactivatedData {
  engine::Ref<BoardActor> user;
  const Ability* ability = nullptr;
};

}  // namespace N_game
