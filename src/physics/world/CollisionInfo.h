#pragma once

#include <cstdint>

#include "engine/data/Math.h"
#include "engine/objects/Life.h"

namespace N_game {

class EnginePhysicsObject;

// A contact as one of its two sides hears of it.
struct CollisionInfo {
  struct Contact {
    engine::Vec3 position{0};  // on the other's surface
    engine::Vec3 normal{0};    // from the other toward me
  };

  engine::Ref<EnginePhysicsObject> mine;
  engine::Ref<EnginePhysicsObject> other;
  Contact contact;
};

// Two bodies that touch, in either order.
struct CollisionPair {
  CollisionPair(EnginePhysicsObject* first, EnginePhysicsObject* second, bool skips = false);

  engine::Ref<EnginePhysicsObject> object0;
  engine::Ref<EnginePhysicsObject> object1;
  bool shouldSkip = false;  // decided when the contact began
  std::int64_t objectId0 = -1;
  std::int64_t objectId1 = -1;

  friend bool operator==(const CollisionPair& a, const CollisionPair& b) {
    return (a.objectId0 == b.objectId0 && a.objectId1 == b.objectId1) ||
           (a.objectId0 == b.objectId1 && a.objectId1 == b.objectId0);
  }
};

}  // namespace N_game
