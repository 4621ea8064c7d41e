#pragma once

#include <array>

#include "engine/objects/SceneObject.h"

namespace engine {
class AnimationPlayer;
class Template;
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

  // Adds the message's number to its own, or shows the same words again. False for other words.
  bool add(const std::string& message);
  float mergeDistance() const { return _mergeDistance; }
  float lineHeight() const { return _lineHeight; }
  float width() const;  // of its words
  float distanceBesideHit() const { return _distanceBesideHit; }
  void goAlongWith(engine::SceneObject& subject);  // if it was made to
  const engine::Template* kind() const { return _kind; }
  const engine::Vec3& subject() const { return _subject; }
  void setOrigin(const engine::Template& kind, const engine::Vec3& subject) {
    _kind = &kind;
    _subject = subject;
  }
  const Bounds& getConstrainingBounds() const { return _constrainingBounds; }
  static const std::vector<Callout*>& all() { return _all; }  // that are shown

 protected:
  void onCreated() override;
  void onEnabled() override { _all.push_back(this); }
  void onDisabled() override { std::erase(_all, this); }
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
  float _mergeDistance = 0;      // a new one of its kind as near as this becomes one with it
  float _lineHeight = 0;         // words that come together stand so far under each other
  float _distanceBesideHit = 0;  // from the middle of what was hit
  bool _goesAlong = false;       // with what it speaks of

  // Running
  const engine::Template* _kind = nullptr;
  engine::Vec3 _subject{0};  // the place of what it speaks of
  engine::Ref<engine::SceneObject> _companion;
  engine::Vec3 _asideOfCompanion{0};
  std::string _template;  // the text as authored
  std::string _message;

  static inline std::vector<Callout*> _all;
};

}  // namespace N_game
