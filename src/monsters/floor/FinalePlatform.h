#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class SoundClip;
}

namespace N_game {

class LootChest;
class LootTableDefinition;
struct CollisionInfo;

// Rises when the board is won, and catches the hero. Its chest may wait there.
class FinalePlatform final : public engine::Component {
 public:
  static void describe(engine::Describe<FinalePlatform>&);

  void addLootChest(const LootTableDefinition* lootTable);  // none: there is nothing to win

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onRoundBeginning() { _alreadyTriggeredThisRound = false; }
  void onCollision(const CollisionInfo& collision);
  void announceLanding();
  void seat(engine::SceneObject& hero);
  void celebrate(const engine::SceneObject& hero) const;

  // Authored
  int _index = 0;
  engine::Ref<LootChest> _lootChest;
  const engine::Template* _heroLandingVfx = nullptr;
  const engine::SoundClip* _landingAudienceSound = nullptr;

  // Running
  bool _hasLoot = false;
  bool _alreadyTriggeredThisRound = false;  // the hero has landed
  Subscriptions _events;
};

}  // namespace N_game
