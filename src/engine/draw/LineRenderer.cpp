#include "engine/draw/LineRenderer.h"

namespace engine {
namespace {

const Registered<LineRenderer> registered{"LineRenderer"};

Vec2 leftOf(Vec2 from, Vec2 to) {
  const Vec2 along = to - from;
  const float length = glm::length(along);
  return length > 0 ? Vec2(-along.y, along.x) / length : Vec2(0);
}

// From the line to its left edge where two pieces meet, for a line two units wide. Beyond the
// sharpest, from 0 for a turn back to 2 for none, the corner is cut off.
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

const AtlasRegion& strokeIn(Painter& painter) {
  static std::uint32_t atlasAge = 0;
  static AtlasRegion region;
  if (atlasAge != painter.atlasAge()) {
    constexpr int length = 8, width = 64;
    std::array<std::uint32_t, length * width> pixels;
    pixels.fill(0xffffffff);
    std::fill_n(pixels.begin(), length, 0);
    std::fill_n(pixels.end() - length, length, 0);
    region = painter.keep(length, width, reinterpret_cast<const std::uint8_t*>(pixels.data()));
    atlasAge = painter.atlasAge();
  }
  return region;
}

void drawLine(Painter& painter, const Mat4& place, std::span<const Vec3> points, float width,
              const Color& color) {
  if (points.size() < 2) return;
  const AtlasRegion& stroke = strokeIn(painter);
  Vec2 left = leftOf(points[0], points[1]);
  Vec2 side = left * width / 2.0f;
  for (std::size_t i = 1; i < points.size(); ++i) {
    const Vec2 from(points[i - 1]), to(points[i]);
    const Vec2 nextLeft = i + 1 < points.size() ? leftOf(to, points[i + 1]) : left;
    const Vec2 nextSide = corner(left, nextLeft) * width / 2.0f;
    painter.shape(stroke, place, {from - side, to - nextSide, to + nextSide, from + side}, color);
    left = nextLeft;
    side = nextSide;
  }
}

}  // namespace engine
