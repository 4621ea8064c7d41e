#pragma once

#include "app/events/Subscriptions.h"
#include "board/callouts/CalloutMan.h"

namespace engine {
class Animator;
}

namespace N_game {

class HeroDefinition;
class HeroModel;
struct HeroCreatedData;

// The hero as a live figure on a panel. Beside the board it does what the hero on the board does,
// and says where callouts about the hero's bars appear.
class UIHeroModel final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroModel>&);

  const engine::SceneObject& anchorOf(CalloutMan::E_ResourceBarType bar) const;
  engine::SceneObject* statusIconAnchor() const { return _statusIconAnchor.get(); }
  engine::Animator* getUIHeroAnimator() const { return _animator.get(); }
  void playIdle();
  void playVictory();
  void setEyeTrackers(engine::SceneObject* customTarget);  // none: it watches the hero play

 protected:
  void onCreated() override;
  void onStart() override;

 private:
  void build();
  void dress();
  void follow(HeroModel* model);
  void onHeroCreated(const HeroCreatedData& created);

  // Authored
  const HeroDefinition* _hero = nullptr;     // in what it starts with; none: the hero who plays
  engine::Ref<engine::SceneObject> _figure;  // where it stands; none: nowhere
  engine::Ref<engine::Animator> _animator;   // none: the figure of that hero is made
  std::string _idleAnimationName = "idle";
  std::string _victoryAnimationName = "cheers";
  bool _shouldSyncAnimationsWithHeroModel = true;
  bool _shouldRegisterWithObjectMan = true;
  engine::Ref<engine::SceneObject> _calloutAnchor;
  engine::Ref<engine::SceneObject> _statusIconAnchor;  // round which the signs of buffs stand
  engine::Ref<engine::SceneObject> _calloutAnchorHealthbar;
  engine::Ref<engine::SceneObject> _calloutAnchorManabar;
  engine::Ref<engine::SceneObject> _calloutAnchorXPbar;

  // Running
  engine::Ref<HeroModel> _heroModel;
  engine::Ref<engine::SceneObject> _watched;  // by its eyes
  Subscriptions _events;
};

}  // namespace N_game
