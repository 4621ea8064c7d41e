#pragma once

#include "app/events/Subscriptions.h"
#include "engine/draw/SpriteRenderer.h"
#include "menus/front/UIListMenu.h"

namespace engine {
class SoundClip;
}

namespace N_game {

struct HeroReachedFinalePlatformData;

// The chest on a finale platform. It holds gold, or the reward for the puzzle of the day; there are
// no items to find yet.
class LootChest final : public engine::Component {
 public:
  static void describe(engine::Describe<LootChest>&);

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onHeroReachedFinalePlatform(const HeroReachedFinalePlatformData& landing);
  void present();
  void finish();

  // Authored
  engine::Ref<engine::SpriteRenderer> _picture;  // frame 1: open
  engine::Ref<UIListMenu> _message;
  const engine::SoundClip* _openSound = nullptr;
  int _gold = 0;
  int _dailyPuzzleRewardAmount = 0;

  // Running
  bool _shouldPresent = false;
  Subscriptions _events;
};

}  // namespace N_game
