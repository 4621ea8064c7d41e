#pragma once

#include "monsters/hazards/PerchingController.h"

namespace engine {
class AnimationPlayer;
}

namespace N_game {

// Sits on a peg that makes the whole shot worth more when it is hit, and ever more each time.
class ScarabController final : public PerchingController {
 public:
  static void describe(engine::Describe<ScarabController>&);

  // -1: none yet. The count tells the scarabs of a board apart; the main one is 0.
  void setSavedPerchIndex(int perchIndex, int scarabCountIndex);
  void setTargetPegIndex(int index) override;

 protected:
  void onCreated() override;
  void onStart() override;

 private:
  int choosePerch(int previousPerchIndex) const override;
  void beHit() override;
  void idle(float deltaTime) override;
  void onPegTallyPublished() override;
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onRoundEnding() { forgetScarabs(); }
  float drawSparkleDelay() const;

  // Authored
  engine::Ref<engine::AnimationPlayer> _sparkleAnimation;
  engine::Vec2 _sparkleDelay{2, 5};  // seconds, at least and at most
  const engine::Template* _multiplierCallout = nullptr;

  // Running
  float _timeUntilNextSparkle = 0;
  int _multiScarabCountIndex = 0;
};

}  // namespace N_game
