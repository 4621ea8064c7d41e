#pragma once

#include "physics/EnginePhysicsObject.h"

namespace N_game {

// The ground between the exits. It throws the hero on toward the nearest one.
class ExitFloorController final : public engine::Component {
 public:
  void addExit(engine::SceneObject& exit) { _exits.emplace_back(&exit); }

 protected:
  void onCreated() override;

 private:
  void onCollision(const CollisionInfo& collision);

  std::vector<engine::Ref<engine::SceneObject>> _exits;
};

}  // namespace N_game
