#pragma once

#include "engine/objects/Component.h"
#include "physics/world/PhysicsConstraint.h"

namespace N_game {

class EnginePhysicsObject;

// Lets its body swing about an axis, pinned to another body or to the world. The hinge is there
// whenever the bodies are.
class EnginePhysicsHingeConstraint final : public engine::Component {
 public:
  static void describe(engine::Describe<EnginePhysicsHingeConstraint>&);

  EnginePhysicsObject* other() const { return _other.get(); }
  N_physics::PhysicsConstraint* physicsConstraint() const { return _physicsConstraint.get(); }

  void tryCreatePhysics();
  void tryFreePhysics();

  // For authors: pins the other where it is, or moves it to where it is pinned.
  void fixAnchorsToChildPosition();
  void moveChildToMatchRelativeAnchors();

 protected:
  void onCreated() override;
  void onEnabled() override { tryCreatePhysics(); }
  void onFrame(float) override { tryCreatePhysics(); }
  void onDisabled() override { tryFreePhysics(); }

 private:
  void check(const engine::Value& where) const;

  // Authored. Anchors and axes are in the space of their own body.
  engine::Vec3 _anchor{0};
  engine::Vec3 _axis{0, 0, 1};
  engine::Ref<EnginePhysicsObject> _other;  // none: the world
  engine::Vec3 _otherAnchor{0};
  engine::Vec3 _otherAxis{0, 0, 1};
  float _lowLimit = 0;  // degrees; equal limits are none
  float _highLimit = 0;
  float _biasFactor = 0.3f;     // how firmly a limit holds
  float _bounceFactor = 1;      // how much of the swing it gives back
  float _limitSoftness = 0.9f;  // from which part of the way it brakes

  // Running
  engine::Ref<EnginePhysicsObject> _owner;
  bool _isPinnedToWorld = false;
  engine::Ref<N_physics::PhysicsConstraint> _physicsConstraint;
};

}  // namespace N_game
