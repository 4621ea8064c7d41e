#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "run/MapRoom.h"

namespace engine {
class SoundClip;
}

namespace N_game {

// One of the exits of a board that is won. The hero who enters it leaves by it.
class ExitCollisionHandler final : public engine::Component {
 public:
  static void describe(engine::Describe<ExitCollisionHandler>&);

  void initialize(MapRoom::E_Exit exit, int signFrame);  // below 0: it has no sign

  void select();  // the player wants to leave by it
  void heroEntered();

 private:
  // Authored
  engine::Ref<engine::SpriteRenderer> _sign;
  const engine::SoundClip* _exitSound = nullptr;

  MapRoom::E_Exit _exit = MapRoom::E_Exit::INVALID;
};

}  // namespace N_game
