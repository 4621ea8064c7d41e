#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class EnginePhysicsObject;
class WebbedCollisionHelper;

// Frees a hero that is stuck: that has come to rest in the air, or goes round the same few places
// for ever. It does so on every board, and sooner while the doors wait.
class ExitRoomJitter final : public engine::Component {
 public:
  static void describe(engine::Describe<ExitRoomJitter>&);

  void jitter();  // aside
  void boost();   // up
  void reset();

 protected:
  void onEnabled() override;
  void onFrame(float time) override;
  void onDisabled() override { _events.leave(); }

 private:
  void onHeroLaunchStarted();
  // How long it hasn't got away from somewhere
  struct Stay {
    engine::Vec3 around{0};
    float time = 0;

    bool isTooLong(const engine::Vec3& place, float reach, float limit, float passed);
  };

  void free();
  void stripWebs() const;
  void onExitsRequested() { _isExitRound = true; }

  // Authored
  engine::Ref<EnginePhysicsObject> _physics;
  engine::Ref<WebbedCollisionHelper> _webbedHelper;
  const engine::Template* _boostCallout = nullptr;
  engine::Vec3 _direction{1, 0, 0};
  float _impulseStrength = 0;    // of a push aside
  float _boostSpeed = 75;        // units a second, upward
  float _secondsUntilFreed = 5;  // at rest
  float _secondsUntilFreedAtDoors = 2;

  // Running
  engine::Vec3 _lastFramePosition{0};
  float _timeSinceSubstantialHorizontalMovement = 0;
  float _timeSinceSubstantialVerticalMovement = 0;
  Stay _onSpot, _nearby, _inColumn, _inRow;
  int _boosts = 0;  // in this flight
  bool _isTrackingHeroMovement = false;
  bool _isExitRound = false;  // nothing else is left to wait for
  Subscriptions _events;
};

}  // namespace N_game
