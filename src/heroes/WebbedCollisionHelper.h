#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

class BuffDefinition;
class EnginePhysicsObject;
struct CollisionInfo;

// Yarn and glue have hold of the hero: whatever it touches stops it dead.
class WebbedCollisionHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<WebbedCollisionHelper>&);

  bool hasWebbedBuff() const;
  const BuffDefinition* webbedBuffDefinition() const { return _webbedBuffDefinition; }

 protected:
  void onCreated() override;
  void onFrame(float time) override { _delayTimer -= time; }
  void onDestroyed() override;

 private:
  void onEnter(const CollisionInfo& collision);

  // Authored
  float _delayTime = 0;  // seconds between two stops
  const BuffDefinition* _webbedBuffDefinition = nullptr;

  // Running
  float _delayTimer = 0;
  engine::Ref<EnginePhysicsObject> _physics;
};

}  // namespace N_game
