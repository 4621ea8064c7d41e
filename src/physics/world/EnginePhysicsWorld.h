#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "physics/world/CollisionInfo.h"
#include "physics/world/PhysicsWorld.h"

class btManifoldPoint;

namespace N_game {

// A world of bodies for the scene, known by an alias. It runs on simulation time and tells the
// objects of their contacts.
class EnginePhysicsWorld final : public engine::Component {
 public:
  static void describe(engine::Describe<EnginePhysicsWorld>&);

  static const std::string& DefaultPhysicsWorldAlias();
  static N_physics::PhysicsId getPhysicsWorldId(const std::string& alias);  // -1: none
  // For worlds made by hand. Their owner also sees to their contacts.
  static void registerManualPhysicsWorldAlias(const std::string& alias,
                                              N_physics::PhysicsId worldId);
  static void unregisterManualPhysicsWorldAlias(const std::string& alias);
  static EnginePhysicsWorld* getEnginePhysicsWorld(N_physics::PhysicsId id);
  static bool isOverlappingSomething(N_physics::PhysicsId worldId,
                                     const EnginePhysicsObject& object);
  static void printOverlaps(N_physics::PhysicsId worldId);
  N_physics::PhysicsWorld* operator[](const std::string& alias) const;

  static CollisionInfo createAIntoBCollisionInfo(const btManifoldPoint& point,
                                                 EnginePhysicsObject& a, EnginePhysicsObject& b);
  static CollisionInfo createBIntoACollisionInfo(const btManifoldPoint& point,
                                                 EnginePhysicsObject& a, EnginePhysicsObject& b);

  N_physics::PhysicsId id() const { return _id; }
  void setGravity(const engine::Vec3& gravity) { _gravity = gravity; }

 protected:
  void onCreated() override;
  void onFrame(float time) override;
  void onDestroyed() override;

 private:
  struct Overlap {
    CollisionPair pair;
    bool isSeen = true;  // in the current sub-step
  };
  struct NewContact {
    CollisionPair pair;
    CollisionInfo infoOfA;
    CollisionInfo infoOfB;
  };

  void check(const engine::Value& where) const;
  void onPhysicsTick(btCollisionDispatcher& dispatcher);
  void readContacts(btCollisionDispatcher& dispatcher);
  std::vector<Overlap>::iterator placeOf(const CollisionPair& pair);  // there, or where it belongs
  void beginContact(const NewContact& contact);
  void endContacts();

  // Authored
  bool _isDefaultPhysicsWorld = false;
  std::string _alias;
  engine::Vec3 _gravity{0};
  bool _respectRuleDrivenGravityOverride = false;

  // Running
  engine::Vec3 _cachedGravity{0};
  bool _startUp = true;  // the world doesn't know its gravity yet
  N_physics::PhysicsId _id = N_physics::noPhysics;
  std::vector<Overlap> _overlaps;        // sorted by the bodies' ids
  std::vector<NewContact> _newContacts;  // of the current sub-step
};

}  // namespace N_game
