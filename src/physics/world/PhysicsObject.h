#pragma once

#include <memory>
#include <vector>

#include "physics/world/PhysicsKinematicDriver.h"
#include "physics/world/PhysicsWorld.h"

class btCollisionObject;
class btCollisionShape;
class btRigidBody;
struct btDefaultMotionState;

namespace N_game {
class EnginePhysicsObject;
}

namespace N_physics {

class PhysicsConstraint;

// A rigid body. It lives until it or its world is freed; a Ref to it then reads as none.
class PhysicsObject : public engine::Living {
 public:
  struct ConstructionInfo {
    engine::Vec3 position{0};
    engine::Quat rotation = engine::noRotation;
    std::int16_t collisionGroup = 0;
    std::int16_t collisionMask = 0;
    float radius = 0;                              // of a sphere
    engine::Vec3 halfLengths{0};                   // of a box
    std::vector<engine::Vec3> localHullPositions;  // of a convex hull
    engine::Vec3 normal{0};                        // of a plane
    float distanceFromOrigin = 0;                  // of a plane
    float mass = 0;                                // 0: it never moves
    float restitution = 0;
    engine::Vec3 angularFactor{1};
    engine::Vec3 linearFactor{1};
    std::unique_ptr<PhysicsKinematicDriver> kinematicDriver;  // one makes it kinematic
    bool isTrigger = false;
  };

  static PhysicsId createSphere(PhysicsId worldId, ConstructionInfo info);
  static PhysicsId createBlock(PhysicsId worldId, ConstructionInfo info);
  static PhysicsId createConvex(PhysicsId worldId, ConstructionInfo info);
  static PhysicsId createPlane(PhysicsId worldId, ConstructionInfo info);
  static bool check(PhysicsId id) { return getObject(id); }
  static PhysicsObject* getObject(PhysicsId id);
  static void freeObject(PhysicsObject& object) { freeObject(object._id); }
  static void freeObject(PhysicsId id);  // and the hinges that hold it

  // The object behind a body of the library.
  static PhysicsObject& of(const btCollisionObject& body);

  ~PhysicsObject() override;

  PhysicsId id() const { return _id; }
  PhysicsWorld* world() const { return _world.get(); }  // none once that is freed
  PhysicsId worldId() const { return _world ? _world->id() : noPhysics; }
  std::int16_t collisionGroup() const { return _collisionGroup; }
  std::int16_t collisionMask() const { return _collisionMask; }
  btRigidBody& rigidBody() const { return *_rigidBody; }

  // Out of its world it keeps its state, and its hinges leave and return with it.
  bool isEnabled() const { return _isEnabled; }
  void setEnabled(bool isEnabled);

  // As the world shows it between two sub-steps
  engine::Vec3 getPosition() const;
  engine::Quat getRotation() const;
  engine::Mat4 getTransform() const;
  void setTransform(const engine::Vec3& position, const engine::Quat& rotation);

  void applyCentralImpulse(const engine::Vec3& impulse);
  void applyTorqueImpulse(const engine::Vec3& impulse);
  engine::Vec3 getLinearVelocity() const;
  void setLinearVelocity(const engine::Vec3& velocity);
  void resetVelocity();
  void setSpecificGravity(const engine::Vec3& gravity);  // kept whatever the world's becomes
  void resetSpecificGravity();
  void setDamping(float linear, float angular);
  void setMass(float mass);
  void setRestitution(float restitution);
  void setStatic(bool isStatic);
  void setCollisionGroup(std::int16_t group);  // nothing changes while it is out of its world
  void setCollisionMask(std::int16_t mask);

  // The component in the scene that has this body, or the one that this is a copy of; or none.
  N_game::EnginePhysicsObject* sceneObject() const { return _sceneObject.get(); }
  void setSceneObject(N_game::EnginePhysicsObject* object);

 protected:
  PhysicsObject(PhysicsId id, PhysicsWorld& world, const ConstructionInfo& info,
                std::unique_ptr<btCollisionShape> shape);

 private:
  friend class PhysicsConstraint;
  friend class PhysicsWorld;

  static PhysicsId create(PhysicsId worldId, ConstructionInfo info,
                          std::unique_ptr<btCollisionShape> shape);

  PhysicsId _id;
  engine::Ref<PhysicsWorld> _world;
  std::int16_t _collisionGroup;
  std::int16_t _collisionMask;
  std::unique_ptr<btCollisionShape> _collisionShape;
  std::unique_ptr<btDefaultMotionState> _motionState;
  std::unique_ptr<btRigidBody> _rigidBody;
  bool _isEnabled = true;
  std::vector<PhysicsConstraint*> _constraints;  // that hold it
  engine::Ref<N_game::EnginePhysicsObject> _sceneObject;
};

// A body that goes where its driver says, and pushes others aside.
class PhysicsKinematicObject final : public PhysicsObject {
 public:
  ~PhysicsKinematicObject() override { _driver->cleanUp(); }
  void stepKinematics(float deltaTime, float shareToBePlayed);

 private:
  friend class PhysicsObject;
  PhysicsKinematicObject(PhysicsId id, PhysicsWorld& world, ConstructionInfo info,
                         std::unique_ptr<btCollisionShape> shape);

  std::unique_ptr<PhysicsKinematicDriver> _driver;
};

}  // namespace N_physics
