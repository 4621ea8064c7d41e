#pragma once

#include "physics/world/EnginePhysicsObject.h"

namespace N_game {

// Keeps rebounds off the board's walls lively: the physics library swallows slow ones.
class WallCollisionHandler final : public engine::Component {
 public:
  static void describe(engine::Describe<WallCollisionHandler>&);

  bool isWall(const EnginePhysicsObject* object) const;
  void onCollisionEnter(const CollisionInfo& collision);

 protected:
  void onCreated() override;
  void onFrame(float) override;
  void onDestroyed() override;

 private:
  EnginePhysicsObject::CollisionDelegate listener() {
    return EnginePhysicsObject::CollisionDelegate::to<&WallCollisionHandler::onCollisionEnter>(
        this);
  }
  void findWalls();
  bool isWeak(float now, float before) const;

  // Authored. The second pair counts while a rule forbids changes of mass.
  float transferFactor = 0.9f;                // the share of its speed that a mended rebound keeps
  float lowerBoundAllowablePctChange = 0.5f;  // a rebound that keeps less is mended
  float transferFactorNoGravity = 1;
  float lowerBoundAllowablePctChangeNoGravity = 1;

  // Running
  engine::Ref<EnginePhysicsObject> _physics;
  engine::Vec3 _lastVel{0};
  engine::Ref<EnginePhysicsObject> _wallLeft, _wallRight, _wallTop;
  float _transferFactor = 0;
  float _lowerBoundAllowedByPctChange = 0;
};

}  // namespace N_game
