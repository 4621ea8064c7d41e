#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Life.h"
#include "heroes/items/LootEvents.h"

namespace N_game {

class AbilityInstance;
class HeroState;
class ItemInstance;

// Reads the card of a find that is offered beside the card of what would go for it.
class FindJudge final : public engine::Living {
 public:
  FindJudge();  // once the game's buses are there

  bool wouldRatherLeaveIt() const;

 private:
  void onLootRecieved(const LootRecievedData& loot) { _offered = loot; }
  static bool isWorse(const ItemInstance& offered, const HeroState& hero);
  static bool isWorse(const AbilityInstance& offered, const HeroState& hero);

  LootRecievedData _offered;
  Subscriptions _events;
};

}  // namespace N_game
