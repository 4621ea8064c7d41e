#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {
class AnimationPlayer;
class TextRenderer;
}  // namespace engine

namespace N_game {

// Short words that float up over the board. Its clip takes it away in the end.
class Callout final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_Size, int, INVALID = -1, Normal, Monster, COUNT)

  static void describe(engine::Describe<Callout>&);

  void setSize(E_Size size);
  void setText(const std::string& message);  // in place of the tag in its text
  void play();
};

}  // namespace N_game
