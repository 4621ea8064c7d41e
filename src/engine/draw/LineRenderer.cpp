#include "engine/draw/LineRenderer.h"

#include "engine/draw/Stroke.h"

namespace engine {
namespace {

const Registered<LineRenderer> registered{"LineRenderer"};

Vec2 leftOf(Vec2 from, Vec2 to) {
  const Vec2 along = to - from;
  const float length = glm::length(along);
  return length > 0 ? Vec2(-along.y, along.x) / length : Vec2(0);
}

// Where the left of a piece is, in the line's own space and in the world, which may squeeze it.
struct Left {
  Vec2 drawn, seen;
};

// From the line to its left edge where two pieces meet, for a line two units wide. Very sharp
// corners would stick out far and are cut off: `sharpest` is 0 for a turn back and 2 for no turn.
Vec2 corner(Vec2 before, Vec2 after) {
  constexpr float sharpest = 0.05f;
  const Vec2 sum = before + after;
  return sum / std::max(glm::dot(sum, sum) / 2, sharpest);
}

std::vector<Vec3> beginningOf(std::span<const Vec3> points, float part) {
  float left = 0;
  for (std::size_t i = 1; i < points.size(); ++i) left += glm::distance(points[i - 1], points[i]);
  left *= part;
  std::vector<Vec3> beginning;
  for (const Vec3& point : points) {
    const float step = beginning.empty() ? 0 : glm::distance(beginning.back(), point);
    if (step > left) {
      beginning.push_back(glm::mix(beginning.back(), point, left / step));
      break;
    }
    left -= step;
    beginning.push_back(point);
  }
  return beginning;
}

}  // namespace

void LineRenderer::describe(Describe<LineRenderer>& type) {
  type.base<Drawable>()
      .field("points", &LineRenderer::_points)
      .field("width", &LineRenderer::_width)
      .field("color", &LineRenderer::_color)
      .field("part", &LineRenderer::_part)
      .method("setWidth", &LineRenderer::setWidth)
      .method("setColor", &LineRenderer::setColor);
}

void LineRenderer::draw(Painter& painter) const {
  const Mat4& place = object().worldMatrix();
  if (_part >= 1) return drawLine(painter, place, _points, _width, _color);
  drawLine(painter, place, beginningOf(_points, _part), _width, _color);
}

Rect LineRenderer::bounds() const {
  if (_points.empty()) return {};
  Rect rect{Vec2(_points.front()), Vec2(_points.front())};
  for (const Vec3& point : _points) {
    rect.least = glm::min(rect.least, Vec2(point));
    rect.most = glm::max(rect.most, Vec2(point));
  }
  return {rect.least - _width / 2, rect.most + _width / 2};
}

void drawLine(Painter& painter, const Mat4& place, std::span<const Vec3> points, float width,
              const Color& color) {
  if (points.size() < 2) return;
  const std::size_t pieces = points.size() - 1;
  const bool isClosed = points.front() == points.back();
  const glm::mat2 turn(place);
  // A mirrored line has its left where others have their right.
  const float half = std::copysign(width / 2, glm::determinant(turn));

  const auto leftOfPiece = [&](std::size_t i) {
    const Vec2 from(points[i]), to(points[i + 1]);
    return Left{leftOf(from, to), leftOf(turn * from, turn * to)};
  };
  const auto cutAt = [&](std::size_t i) {
    const bool begins = i == 0 && !isClosed, ends = i == pieces && !isClosed;
    const Left before = leftOfPiece(begins ? 0 : (i + pieces - 1) % pieces);
    const Left after = ends ? before : leftOfPiece(i % pieces);
    const Vec2 along(after.seen.y, -after.seen.x);
    return StrokeCut{.middle = Vec2(place * Vec4(points[i], 1)),
                     .edge = turn * corner(before.drawn, after.drawn) * half,
                     .outward = corner(before.seen, after.seen),
                     .end = along * static_cast<float>(ends - begins)};
  };
  StrokeCut from = cutAt(0);
  for (std::size_t i = 1; i <= pieces; ++i) {
    const StrokeCut to = cutAt(i);
    drawStroke(painter, from, to, color);
    from = to;
  }
}

}  // namespace engine
