#pragma once

#include "engine/ui/Widget.h"

namespace engine {

class Picture;
class SpriteRenderer;

// Shows the state of the widget on its object: by a picture, a tint and a springy size of its face.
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
  const Pose& pose() const;
  void swing(const Vec2& goal, float time);

  // Authored
  Ref<SpriteRenderer> _face;
  Ref<SceneObject> _body;  // what changes its size; none: the face
  Pose _normal, _highlighted, _pressed, _disabled;
  float _swings = 5;      // of the spring, in a second
  float _damping = 0.4f;  // 1: it doesn't overshoot

  // Running
  Ref<Widget> _widget;
  Vec3 _size{1};
  Vec2 _scale{1};
  Vec2 _speed{0};
  Color _tint;
};

}  // namespace engine
