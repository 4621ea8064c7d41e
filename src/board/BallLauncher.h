#pragma once

#include "engine/animation/AnimationPlayer.h"

namespace N_game {

// The ballista: catches the hero, and fires it into the board. It doesn't turn yet.
class BallLauncher final : public engine::Component {
 public:
  static void describe(engine::Describe<BallLauncher>&);

  void loadHero(engine::SceneObject& hero);
  void launchBall();
  bool isHeroLoaded() const { return _isHeroLoaded; }

  void signalHeroLoadComplete();         // called by the load clip
  void signalLaunchAnimationComplete();  // called by the launch clip

 protected:
  void onFrame(float) override;
  void onLateFrame(float) override;

 private:
  void check(const engine::Value& where) const;

  // Authored
  engine::Ref<engine::AnimationPlayer> _bowAnimation;
  const engine::AnimationClip* _loadAnimationClip = nullptr;
  const engine::AnimationClip* _launchAnimationClip = nullptr;
  engine::Ref<engine::SceneObject> _heroAttachPoint;

  // Running
  engine::Ref<engine::SceneObject> _hero;  // carried along until the launch clip ends
  bool _isHeroLoaded = false;
};

}  // namespace N_game
