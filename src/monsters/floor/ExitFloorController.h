#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

struct CollisionInfo;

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
