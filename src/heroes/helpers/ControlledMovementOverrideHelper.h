#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace N_game {

class EnginePhysicsObject;

// Lets the player steer the hero by hand for a while. Meanwhile it has no body and passes through
// everything; then it goes on with a kick.
class ControlledMovementOverrideHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<ControlledMovementOverrideHelper>&);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override;

 private:
  struct Steering {
    engine::Vec2 direction{0};
    float input = 0;  // of the full speed
  };

  void onOverrideMovementControl(float speed);
  void onRoundIntroBeginning() { _active = false; }  // the ballista has the hero now
  void begin();
  void end();
  Steering readKeysAndMouse(float step);
  Steering readTouch();
  static Steering readStick();

  // Authored
  float _exitKickScalar = 0;  // speed after it

  // Running
  engine::Ref<EnginePhysicsObject> _epo;
  float _speed = 0;  // in a sixtieth of a second
  bool _active = false;
  engine::Vec2 _lastBestInput{0};
  engine::Vec2 _virtualJoystickPos{0};
  engine::Vec3 _movementDir{0};
  std::optional<engine::Vec2> _mouseSinceKeys;  // where it lies while the keys steer
  Subscriptions _events;
};

}  // namespace N_game
