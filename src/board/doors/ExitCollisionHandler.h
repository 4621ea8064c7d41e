#pragma once

#include "engine/objects/SceneObject.h"
#include "run/map/MapRoom.h"

namespace engine {
class SoundClip;
}

namespace N_game {

class ExitFloorController;
struct CollisionInfo;

// One of the exits of a board that is won. The hero who flies into it leaves by it.
class ExitCollisionHandler final : public engine::Component {
 public:
  static void describe(engine::Describe<ExitCollisionHandler>&);

  void initialize(MapRoom::E_Exit exit, ExitFloorController* floorController);
  MapRoom::E_Exit exit() const { return _exit; }

 protected:
  void onCreated() override;
  void onFrame(float) override;

 private:
  void onCollision(const CollisionInfo& collision);

  // Authored
  const engine::SoundClip* _exitSound = nullptr;
  const engine::Template* _particle = nullptr;

  // Running
  MapRoom::E_Exit _exit = MapRoom::E_Exit::INVALID;
  engine::Ref<ExitFloorController> _floorController;
  bool _collisionFound = false;
};

}  // namespace N_game
