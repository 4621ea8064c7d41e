#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {
class AnimationPlayer;
}

namespace N_game {

struct CollisionInfo;

// The ground between the exits, lined with cushions. Whoever lands there is counted: after a few
// times the exits begin to draw the hero.
class ExitFloorController final : public engine::Component {
 public:
  static void describe(engine::Describe<ExitFloorController>&);

  void bringInNextCushion();
  void ignoreCollisions() { _isIgnoringCollisions = true; }  // the hero has found an exit
  bool isIgnoringCollisions() const { return _isIgnoringCollisions; }

 protected:
  void onCreated() override;

 private:
  void onCollision(const CollisionInfo& collision);

  std::vector<engine::Ref<engine::AnimationPlayer>> _floorCushions;
  int _lastCushionToEnter = 0;
  bool _isIgnoringCollisions = false;
};

}  // namespace N_game
