#pragma once

#include <string>
#include <vector>

#include "engine/objects/Collider.h"
#include "physics/world/CollisionGroup.h"
#include "physics/world/CollisionInfo.h"
#include "physics/world/ContactListeners.h"
#include "physics/world/PhysicsObject.h"

namespace N_game {

// Gives its object a body of the collider's shape. The object follows the body; a kinematic body
// follows the object. Without a body every wish is ignored, and every question gets zero.
class EnginePhysicsObject final : public engine::Component {
 public:
  using CollisionDelegate = engine::Delegate<const CollisionInfo&>;
  using OnEnterDelegate = engine::Delegate<const CollisionInfo&>;
  using OnExitDelegate = engine::Delegate<const CollisionPair&>;

  static void describe(engine::Describe<EnginePhysicsObject>&);

  const std::string& contextId() const { return _contextId; }
  CollisionGroup collisionGroup() const { return _collisionGroup; }
  const std::vector<CollisionGroup>& skipCollisionCallbacks() const {
    return _skipCollisionCallbacks;
  }
  bool isKinematic() const { return _isKinematic; }
  bool shouldIgnoreBouncyCollisionHandler() const { return _shouldIgnoreBouncyCollisionHandler; }
  void setShouldIgnoreBouncyCollisionHandler(bool ignores) {
    _shouldIgnoreBouncyCollisionHandler = ignores;
  }
  engine::Collider* collider() const { return _collider.get(); }
  N_physics::PhysicsId physicsObjectId() const;
  bool isPhysicsEnabled() const;
  bool isColliderEnabled() const { return _collider && _collider->isEnabled(); }
  bool isColliderTrigger() const { return _collider && _collider->isTrigger(); }
  N_physics::PhysicsId getPhysicsWorldId() const;

  // Its body. Made whenever it is missing and there is a world for it.
  void tryCreatePhysics();
  void tryFreePhysics();
  void forceRecreateInternalState();
  void restart();  // off and on again; what is off, like a hero that has landed, stays off

  // More bodies like this one's, for other worlds. Whoever asks frees them; -1 where the collider
  // gives no shape.
  N_physics::PhysicsId createPhysicsObject(N_physics::PhysicsId worldId,
                                           const engine::Vec3& position,
                                           const engine::Quat& rotation);
  N_physics::PhysicsId clonePhysicsObject(N_physics::PhysicsId worldId);
  N_physics::PhysicsId clonePhysicsObject(N_physics::PhysicsId worldId,
                                          const engine::Vec3& position);

  void resetVelocity();
  engine::Vec3 getLinearVelocity() const;
  void setLinearVelocity(const engine::Vec3& velocity);
  void applyCentralImpulse(const engine::Vec3& impulse);
  void applyTorqueImpulse(const engine::Vec3& impulse);
  void setSpecificGravity(const engine::Vec3& gravity);
  void resetSpecificGravity();
  void setLinearDamping(float damping);
  void setMass(float mass);
  void resetMass() { setMass(_mass); }
  void setRestitution(float restitution);
  void setStatic(bool isStatic);
  void setCollisionGroup(CollisionGroup group);
  void removeCollisionGroupFromMask(CollisionGroup group);
  static std::int16_t generateCollisionMaskFromCollisionGroups(
      const std::vector<CollisionGroup>& groups);
  bool Equals(const EnginePhysicsObject* other) const;

  // Called after a sub-step: on entering, then collision, when a contact begins; skipped in place
  // of both for groups that are to be skipped; on exit when it ends.
  void addCollisionListener(CollisionDelegate listener) { _collisionListeners.add(listener); }
  void removeCollisionListener(CollisionDelegate listener) { _collisionListeners.remove(listener); }
  void addSkippedCollisionListener(CollisionDelegate listener) {
    _skippedCollisionListeners.add(listener);
  }
  void removeSkippedCollisionListener(CollisionDelegate listener) {
    _skippedCollisionListeners.remove(listener);
  }
  void addOnEnterListener(OnEnterDelegate listener) { _onEnterListeners.add(listener); }
  void removeOnEnterListener(OnEnterDelegate listener) { _onEnterListeners.remove(listener); }
  void addOnExitListener(OnExitDelegate listener) { _onExitListeners.add(listener); }
  void removeOnExitListener(OnExitDelegate listener) { _onExitListeners.remove(listener); }
  void onCollision(const CollisionInfo& info) { _collisionListeners(info); }
  void onSkippedCollision(const CollisionInfo& info) { _skippedCollisionListeners(info); }
  void onEnter(const CollisionInfo& info) { _onEnterListeners(info); }
  void onExit(const CollisionPair& pair) { _onExitListeners(pair); }

 protected:
  void onCreated() override;
  void onEnabled() override { tryCreatePhysics(); }
  void onFrame(float) override;
  void onDisabled() override { tryFreePhysics(); }
  void onDestroyed() override { tryFreePhysics(); }

 private:
  friend class EnginePhysicsHingeConstraint;

  void check(const engine::Value& where) const;
  N_physics::PhysicsObject* body() const;  // none when its world is gone
  void applyRuleDrivenRestitution();
  void followBody(N_physics::PhysicsObject& body);

  // Authored
  std::string _contextId;  // what others know it by
  bool _useDefaultPhysicsWorld = true;
  std::string _worldAliasOverride;
  CollisionGroup _collisionGroup = CollisionGroup::None;
  std::vector<CollisionGroup> _collisionMask;
  std::vector<CollisionGroup> _skipCollisionCallbacks;
  float _mass = 0;
  float _restitution = 0;  // of a contact: the product of both
  bool _isKinematic = false;
  engine::Vec3 _angularAllowance{1};
  engine::Vec3 _linearAllowance{1};
  bool _overrideGravity = false;
  engine::Vec3 _specificGravity{0};
  float _maximumSpeed = 0;  // 0: none
  bool _shouldIgnoreBouncyCollisionHandler = false;

  // Running
  engine::Ref<engine::Collider> _collider;
  engine::Ref<N_physics::PhysicsObject> _physicsObject;
  ContactListeners<const CollisionInfo&> _collisionListeners;
  ContactListeners<const CollisionInfo&> _skippedCollisionListeners;
  ContactListeners<const CollisionInfo&> _onEnterListeners;
  ContactListeners<const CollisionPair&> _onExitListeners;
};

}  // namespace N_game
