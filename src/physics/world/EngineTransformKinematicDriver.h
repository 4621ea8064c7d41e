#pragma once

#include "engine/objects/SceneObject.h"
#include "physics/world/PhysicsKinematicDriver.h"

namespace N_game {

// Keeps a body where an object of the scene is; where it last was once that is gone.
class EngineTransformKinematicDriver final : public N_physics::PhysicsKinematicDriver {
 public:
  explicit EngineTransformKinematicDriver(engine::SceneObject& object) : _object(&object) {}

  DriverOutput step(float) override {
    if (_object) _last = {_object->worldPosition(), _object->worldRotation()};
    return _last;
  }

 private:
  engine::Ref<engine::SceneObject> _object;
  DriverOutput _last;
};

}  // namespace N_game
