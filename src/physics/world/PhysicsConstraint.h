#pragma once

#include <memory>

#include "physics/world/PhysicsObject.h"

class btHingeConstraint;

namespace N_physics {

// A hinge between two bodies, or between a body and the world.
class PhysicsConstraint final : public engine::Living {
 public:
  struct HingeConstructionInfo {
    PhysicsObject* objA = nullptr;
    engine::Vec3 objAAnchor{0};
    engine::Vec3 objAAxis{0, 0, 1};
    PhysicsObject* objB = nullptr;  // none: the world
    engine::Vec3 objBAnchor{0};
    engine::Vec3 objBAxis{0, 0, 1};
  };

  static PhysicsId createHingeConstraint(PhysicsId worldId, const HingeConstructionInfo& info);
  static bool check(PhysicsId id) { return find(id); }
  static PhysicsConstraint* find(PhysicsId id);
  static PhysicsConstraint& getConstraint(PhysicsId id);  // throws where there is none
  static void freeConstraint(PhysicsId id);
  static void freeConstraint(PhysicsConstraint& constraint) { freeConstraint(constraint._id); }

  ~PhysicsConstraint() override;

  PhysicsId id() const { return _id; }
  PhysicsId worldId() const { return _world ? _world->id() : noPhysics; }
  bool isEnabled() const { return _isEnabled; }
  void setEnabled(bool isEnabled);
  // In radians
  void setHingeLimit(float low, float high, float softness, float biasFactor,
                     float relaxationFactor);

 private:
  friend class PhysicsObject;
  friend class PhysicsWorld;

  PhysicsConstraint(PhysicsId id, PhysicsWorld& world, const HingeConstructionInfo& info);
  void enterOrLeaveWorld();  // it is there while it is enabled and both bodies are

  PhysicsId _id;
  engine::Ref<PhysicsWorld> _world;
  PhysicsObject* _a;
  PhysicsObject* _b;
  bool _isEnabled = true;
  bool _isInWorld = false;
  std::unique_ptr<btHingeConstraint> _bulletConstraint;
};

}  // namespace N_physics
