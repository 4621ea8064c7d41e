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

class SimVisualizer;
struct HeroReachedFinalePlatformData;

// The chest on a finale platform. It shows what it holds, and offers that to the hero who lands
// beside it.
class LootChest final : public engine::Component {
 public:
  static void describe(engine::Describe<LootChest>&);

  void setLootDrop(LootObject loot);
  const LootObject& loot() const { return _loot; }
  void setForetold(bool isForetold);  // what it holds can be seen before the board is won
  void setChosen(bool isChosen) { _isChosen = isChosen; }  // by the hero who falls
  bool isTold() const { return _isTold; }

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  void onFinaleStarted();
  void onHeroReachedFinalePlatform(const HeroReachedFinalePlatformData& landing);
  void present();
  void openEquipMenu();
  void showEffect();
  float besideAim(const engine::Vec3& place, float half) const;
  float asideOfHero(const engine::Vec3& place, float half);
  std::string figureOfFind() const;
  void tellFind();
  template <class Find>
  void tell(const Find& find);
  void tellEffect(const std::string& text);
  std::string whatItDoes() const;
  std::string effectOfFind() const;
  bool isLookedAt();
  bool isAskedFor(float time);
  engine::Vec3 place() const;
  engine::Vec3 aimedPlace();
  const engine::Template* dailyPuzzlePicture() const;

  // Authored
  engine::Ref<UIAnimatedPanel> _animatedPanel;  // enters when the chest opens
  engine::Ref<engine::SceneObject> _lootDropParentGO;
  engine::Ref<engine::TextRenderer> _name;
  engine::Ref<engine::TextRenderer> _effect;  // told while the hero, the mouse or the aim is near
  engine::Ref<engine::SceneObject> _marker;   // while the hero falls toward it
  const engine::Template* _dailyPuzzleRewardPrefab = nullptr;
  const engine::Template* _dailyPuzzleRewardEarnedPrefab = nullptr;
  int _dailyPuzzleRewardAmount = 0;
  const engine::SoundClip* _openSound = nullptr;

  // Running
  LootObject _loot;
  float _effectAside = 0;  // from the middle of the view, while the hero flies
  float _height = 0;       // in the last frame
  bool _isForetold = false;
  float _secondsAskedFor = 0;
  bool _isLastFall = false;
  bool _shouldPresent = false;
  bool _isAimedAt = false;  // by the row of dots, which is to stay free
  bool _isChosen = false;
  bool _isTold = false;  // what its find does
  engine::Ref<SimVisualizer> _preview;
  Subscriptions _events;
};

}  // namespace N_game
