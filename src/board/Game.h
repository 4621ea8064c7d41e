#pragma once

#include "app/Subscriptions.h"
#include "board/BallLauncher.h"
#include "heroes/E_Hero.h"

namespace N_game {

class FinalePlatform;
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
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onDestroyed() override;

 private:
  void onRoundIntroBeginning();

  // Authored
  engine::Ref<BallLauncher> _launcher;
  std::vector<engine::Ref<FinalePlatform>> _finalePlatforms;

  Subscriptions _events;
  static engine::Ref<Game> _singleton;
};

}  // namespace N_game
