#pragma once

#include "engine/data/Describe.h"

namespace N_game {

// A piece of armour, a weapon or a trinket.
class ItemDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<ItemDefinition>&);

  ENGINE_MEMBER_ENUM(E_Type, int, Armor, Weapon, Trinket)

  E_Type type = E_Type::Armor;
  int assetIndex = 0;  // names it on the leaderboards
  bool isWoeTrinket = false;
};

}  // namespace N_game
