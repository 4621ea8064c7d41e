#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Life.h"
#include "heroes/items/LootEvents.h"

namespace N_game {

class HeroState;

// Reads the card of a find that is offered beside the card of what would go for it.
class FindJudge final : public engine::Living {
 public:
  FindJudge();  // once the game's buses are there

  bool wouldRatherLeaveIt() const;  // what is being offered, if anything is

 private:
  void onLootRecieved(const LootRecievedData& loot) { _offered = loot; }
  bool isItemWorse(const HeroState& hero) const;
  bool isSkillWorse(const HeroState& hero) const;

  LootRecievedData _offered;
  Subscriptions _events;
};

}  // namespace N_game
