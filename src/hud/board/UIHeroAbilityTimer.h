#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
}

namespace N_game {

// Shows how much time is left of a skill. It goes with play, frozen when that is, unless the skill
// itself goes by the player's time, as most do that slow play down to be aimed.
class UIHeroAbilityTimer final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroAbilityTimer>&);
  static void setActive(bool value, float performanceTime, bool goesWithPlay = true);

 protected:
  void onCreated() override { _singleton = this; }
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float) override;

 private:
  void check(const engine::Value& where) const;
  void onPresentationStarted() { _isHalted = true; }
  void onPresentationCompleted() { _isHalted = false; }

  engine::Ref<engine::Animator> _timerFill;  // its clip is a second long
  float _performanceTime = 0;
  bool _goesWithPlay = true;
  bool _isHalted = false;
  Subscriptions _events;
  static inline engine::Ref<UIHeroAbilityTimer> _singleton;
};

}  // namespace N_game
