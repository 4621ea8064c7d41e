#pragma once

#include "engine/objects/Component.h"

namespace N_game {

class LootChest;
class LootTableDefinition;

// Where the hero comes down when the board is won. Its chest may wait there.
class FinalePlatform final : public engine::Component {
 public:
  static void describe(engine::Describe<FinalePlatform>&);

  void addLootChest(const LootTableDefinition* lootTable);  // none: there is nothing to win
  void land();                                              // the hero has come down here

 private:
  // Authored
  int _index = 0;
  engine::Ref<LootChest> _lootChest;

  bool _hasLoot = false;
};

}  // namespace N_game
