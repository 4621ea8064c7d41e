#pragma once

#include "app/events/Subscriptions.h"
#include "engine/text/TextRenderer.h"
#include "heroes/items/LootData.h"
#include "hud/frame/UIAnimatedPanel.h"

namespace engine {
class SoundClip;
class Template;
}  // namespace engine

namespace N_game {

struct HeroReachedFinalePlatformData;

// The chest on a finale platform. It shows what it holds, and offers that to the hero who lands
// beside it.
class LootChest final : public engine::Component {
 public:
  static void describe(engine::Describe<LootChest>&);

  void setLootDrop(LootObject loot);
  const LootObject& loot() const { return _loot; }

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void nameFind();
  void onHeroReachedFinalePlatform(const HeroReachedFinalePlatformData& landing);
  void present();
  void openEquipMenu();
  const engine::Template* dailyPuzzlePicture() const;

  // Authored
  engine::Ref<UIAnimatedPanel> _animatedPanel;  // enters when the chest opens
  engine::Ref<engine::SceneObject> _lootDropParentGO;
  engine::Ref<engine::TextRenderer> _name;
  const engine::Template* _dailyPuzzleRewardPrefab = nullptr;
  const engine::Template* _dailyPuzzleRewardEarnedPrefab = nullptr;
  int _dailyPuzzleRewardAmount = 0;
  const engine::SoundClip* _openSound = nullptr;

  // Running
  LootObject _loot;
  bool _shouldPresent = false;
  Subscriptions _events;
};

}  // namespace N_game
