#pragma once

#include "engine/objects/SceneObject.h"
#include "run/map/MapRoom.h"

namespace engine {
class SoundClip;
class SpriteRenderer;
}  // namespace engine

namespace N_game {

struct CollisionInfo;

// One of the exits of a board that is won. The hero who flies into it leaves by it.
class ExitCollisionHandler final : public engine::Component {
 public:
  static void describe(engine::Describe<ExitCollisionHandler>&);

  void initialize(MapRoom::E_Exit exit, int signFrame);  // below 0: it has no sign

 protected:
  void onCreated() override;
  void onFrame(float) override;

 private:
  void onCollision(const CollisionInfo& collision);

  // Authored
  engine::Ref<engine::SpriteRenderer> _sign;
  const engine::SoundClip* _exitSound = nullptr;
  const engine::Template* _particle = nullptr;

  // Running
  MapRoom::E_Exit _exit = MapRoom::E_Exit::INVALID;
  bool _collisionFound = false;
};

}  // namespace N_game
