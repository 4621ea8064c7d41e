#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

// A short ribbon along the way that its object has just taken.
class Ribbon final : public Drawable {
 public:
  static void describe(Describe<Ribbon>&);

  float seconds() const { return _seconds; }
  void setSeconds(float seconds) { _seconds = seconds; }

  void draw(Painter& painter) const override;
  Rect bounds() const override { return {}; }

 protected:
  void onLateFrame(float time) override;
  void onDisabled() override { _way.clear(); }

 private:
  struct Point {
    Vec3 place;
    float age;
  };
  void shorten();

  // Authored
  float _width = 2;
  Color _color;
  float _length = 14;     // at most
  float _seconds = 0.3f;  // after which it has caught up

  // Running
  std::vector<Point> _way;  // the latest last
};

}  // namespace engine
