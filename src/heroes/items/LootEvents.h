#pragma once

#include <memory>

#include "engine/data/Enum.h"

namespace N_game {

class AbilityInstance;
class ItemInstance;
class LootChest;

ENGINE_ENUM(E_LootReceivedSources, int, INVALID = -1, LootChest, DialogueReward, ChallengeReward,
            GrantItemAction, COUNT)

struct LootRecievedData {
  std::shared_ptr<AbilityInstance> ability;  // one of the two
  std::shared_ptr<ItemInstance> item;
  E_LootReceivedSources source = E_LootReceivedSources::INVALID;
};

}  // namespace N_game
