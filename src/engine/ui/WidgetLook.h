#pragma once

#include "engine/ui/Widget.h"

namespace engine {

class Animator;
class Picture;
class SpriteRenderer;

// Shows the state of the widget on its object: by a picture, a tint and a springy size of its face,
// or by an animator, which gets the state's name as a trigger ("Normal", "Highlighted", "Pressed",
// "Disabled"). What goes with it, such as sounds, is called from here, so that the widget's own
// calls are free for what it does.
class WidgetLook final : public Component {
 public:
  static void describe(Describe<WidgetLook>&);

  struct Pose {
    static void describe(Describe<Pose>&);
    const Picture* picture = nullptr;  // none: that of the normal pose
    Vec2 scale{1};
    Color tint;
  };

 protected:
  void onStart() override;
  void onFrame(float time) override;

 private:
  void follow(Widget::State state);
  const Pose& pose() const;
  void swing(const Vec2& goal, float time);

  // Authored
  Calls<> _onHighlight;
  Calls<> _onPress;  // as soon as it is held down
  Ref<Animator> _animator;
  Ref<SpriteRenderer> _face;
  Ref<SceneObject> _body;  // what changes its size; none: the face
  Pose _normal, _highlighted, _pressed, _disabled;
  float _swings = 5;      // of the spring, in a second
  float _damping = 0.4f;  // 1: it doesn't overshoot

  // Running
  Ref<Widget> _widget;
  std::optional<Widget::State> _state;
  Vec3 _size{1};
  Vec2 _scale{1};
  Vec2 _speed{0};
  Color _tint;
};

}  // namespace engine
