#pragma once

#include "engine/objects/SceneObject.h"
#include "heroes/E_Hero.h"

namespace N_game {

class LootTableDefinition;

// Runs the board: the component of the object "Game" in the board's scene.
class Game final : public engine::Component {
 public:
  static void describe(engine::Describe<Game>&);
  static bool hasSingleton() { return bool(_singleton); }

  // Takes the hero onto the board.
  void initialize(E_Hero heroType, const LootTableDefinition* lootTable, bool shouldUseSavedLoot);

 protected:
  void onCreated() override { _singleton = this; }
  void onDestroyed() override;

 private:
  engine::Ref<engine::SceneObject> _heroPlace;  // where the hero waits to be launched
  static engine::Ref<Game> _singleton;
};

}  // namespace N_game
