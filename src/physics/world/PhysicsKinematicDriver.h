#pragma once

#include "engine/data/Math.h"

namespace N_physics {

// Says where a body is that is moved rather than pushed.
class PhysicsKinematicDriver {
 public:
  struct DriverOutput {
    engine::Vec3 position{0};
    engine::Quat rotation = engine::noRotation;
  };

  virtual ~PhysicsKinematicDriver() = default;
  virtual DriverOutput step(float deltaTime) = 0;
  virtual void cleanUp() {}
};

}  // namespace N_physics
