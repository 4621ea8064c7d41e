#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

// A line through points in the space of its object.
class LineRenderer : public Drawable {
 public:
  static void describe(Describe<LineRenderer>&);

  void draw(Painter& painter) const override;
  Rect bounds() const override;

  const std::vector<Vec3>& points() const { return _points; }
  void setPoints(std::vector<Vec3> points) { _points = std::move(points); }
  void setWidth(float width) { _width = width; }
  void setColor(Color color) { _color = color; }

 private:
  std::vector<Vec3> _points;
  float _width = 1;
  Color _color;
  float _part = 1;  // of its length, from the first point; a clip draws it as a pen would
};

void drawLine(Painter& painter, const Mat4& place, std::span<const Vec3> points, float width,
              const Color& color);

}  // namespace engine
