#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "heroes/items/LootData.h"

namespace engine {
class SoundClip;
}

namespace N_game {

class LootChest;
class LootTableDefinition;
struct CollisionInfo;
struct HeroReachedFinalePlatformData;

// One of the platforms that rise when the board is won, and catch the hero. Its chest waits there.
// All are parts of one ground, the body above them, so that nobody falls between two.
class FinalePlatform final : public engine::Component {
 public:
  static constexpr int PLATFORM_COUNT = 6;
  static bool isLootAllowedAt(int platform);  // by the rules

  static void describe(engine::Describe<FinalePlatform>&);

  int index() const { return _index; }
  void setSavedLoot(const LootData& loot) { _savedLootData = loot; }  // as the save has it
  void addLootChest(const LootTableDefinition* lootTable);            // none: nothing to win

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  LootObject chooseLoot(const LootTableDefinition& lootTable) const;
  const engine::Template* chestFor(const LootObject& loot) const;
  void onRoundBeginning();
  void onRoundEnding() { _totalScarabActivatedCount = 0; }
  void onScarabTriggered();
  void onHeroReachedFinalePlatform(const HeroReachedFinalePlatformData& landing);
  void onCollision(const CollisionInfo& collision);
  void announceLanding();
  void seat(engine::SceneObject& hero);
  bool isAbove(const engine::Vec3& place) const;

  // Authored
  int _index = 0;
  float _width = 0;
  const engine::Template* _heroLandingVfx = nullptr;
  const engine::Template* _lootChestPrefabArmor = nullptr;
  const engine::Template* _lootChestPrefabWeapon = nullptr;
  const engine::Template* _lootChestPrefabSkill = nullptr;
  const engine::Template* _lootChestPrefabTrinket = nullptr;
  const engine::Template* _lootChestPrefabDailyPuzzle = nullptr;
  engine::Ref<engine::SceneObject> _lootChestAnchor;
  const engine::SoundClip* _landingAudienceSound = nullptr;

  // Running
  std::optional<LootData> _savedLootData;
  engine::Ref<LootChest> _lootChest;
  bool _scarabTriggered = false;            // in this round
  bool _alreadyTriggeredThisRound = false;  // the hero has landed
  int _totalScarabActivatedCount = 0;
  Subscriptions _events;
};

}  // namespace N_game
