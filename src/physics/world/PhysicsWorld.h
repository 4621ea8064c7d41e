#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/data/Math.h"
#include "engine/objects/Life.h"

class btBroadphaseInterface;
class btCollisionDispatcher;
class btDefaultCollisionConfiguration;
class btDiscreteDynamicsWorld;
class btDynamicsWorld;
class btIDebugDraw;

namespace N_physics {

class PhysicsConstraint;
class PhysicsKinematicObject;
class PhysicsObject;

// Worlds, bodies and hinges are known by ids, each kind by its own.
using PhysicsId = std::int64_t;
constexpr PhysicsId noPhysics = -1;

// Where rigid bodies move and meet. Time passes in equal sub-steps, whatever the frames do.
class PhysicsWorld final : public engine::Living {
 public:
  static constexpr float substepDuration = 1.0f / 240;
  static inline int maxSubsteps = 8;  // of one step; time for more is lost

  // Called after every sub-step. It may free and make bodies, but not step this world.
  using CollisionProcessor =
      std::function<void(float timeStep, btDynamicsWorld&, btCollisionDispatcher&)>;

  static PhysicsId createWorld();
  static bool check(PhysicsId id) { return find(id); }
  static PhysicsWorld* find(PhysicsId id);
  static PhysicsWorld& getWorld(PhysicsId id);  // throws where there is none
  static void freeWorld(PhysicsId id);          // with all that is in it
  static void freeAllWorlds();

  ~PhysicsWorld() override;

  PhysicsId id() const { return _id; }
  void setGravity(const engine::Vec3& gravity);
  engine::Vec3 getGravity() const;
  void setCollisionProcessor(CollisionProcessor processor) {
    _collisionProcessor = std::move(processor);
  }
  void step(float deltaTime);

  // Whether it meets nothing on the straight way there. Kinematic bodies are taken to be where they
  // were in the last step.
  bool isWayFree(const PhysicsObject& object, const engine::Vec3& destination) const;

  std::size_t objectCount() const { return _objects.size(); }
  std::size_t constraintCount() const { return _constraints.size(); }

  // Lines for the eye of a developer
  void setDebugDrawer(btIDebugDraw* drawer);
  void drawDebugInfo();

 private:
  friend class PhysicsConstraint;
  friend class PhysicsObject;

  explicit PhysicsWorld(PhysicsId id);
  void addPhysicsObject(PhysicsObject& object);
  void removePhysicsObject(PhysicsObject& object);
  void addPhysicsConstraint(PhysicsConstraint& constraint);
  void removePhysicsConstraint(PhysicsConstraint& constraint);
  void cleanUp();
  float shareToBePlayed(float deltaTime);

  PhysicsId _id;
  CollisionProcessor _collisionProcessor;
  std::unique_ptr<btBroadphaseInterface> _broadphase;
  std::unique_ptr<btDefaultCollisionConfiguration> _collisionConfig;
  std::unique_ptr<btCollisionDispatcher> _collisionDispatcher;
  std::unique_ptr<btDiscreteDynamicsWorld> _world;
  float _unplayed = 0;      // seconds, less than a sub-step takes
  float _sinceSubstep = 0;  // seconds

  // In the order in which they came in
  std::vector<PhysicsKinematicObject*> _kinematicObjects;
  std::vector<PhysicsObject*> _objects;
  std::vector<PhysicsConstraint*> _constraints;
};

}  // namespace N_physics
