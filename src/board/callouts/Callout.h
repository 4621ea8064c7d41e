#pragma once

#include <array>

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
  using Bounds = std::array<float, 4>;  // x, y, width, height

  static void describe(engine::Describe<Callout>&);

  void setSize(E_Size size);
  void setText(const std::string& message);  // in place of the tag in its text
  void play();
  const Bounds& getConstrainingBounds() const { return _constrainingBounds; }

 protected:
  void onCreated() override;
  void onLateFrame(float) override;

 private:
  void check(const engine::Value& where) const;

  // Authored
  std::string _replaceTag = "^msg";
  engine::Ref<engine::TextRenderer> _text;
  E_Size _size = E_Size::Normal;
  engine::Ref<engine::AnimationPlayer> _animation;  // none: it stays until somebody removes it
  Bounds _constrainingBounds{};                     // all 0: a hero's callout may be anywhere
  bool _needsRadialJitter = false;
  bool _needsVerticalJitter = false;
};

}  // namespace N_game
