#include "engine/draw/Stroke.h"

namespace engine {
namespace {

// White below an upper row that is clear.
const AtlasRegion& strokeIn(Painter& painter) {
  static std::uint32_t atlasAge = 0;
  static AtlasRegion region;
  if (atlasAge != painter.atlasAge()) {
    constexpr int side = 8;
    std::array<std::uint32_t, side * side> pixels;
    pixels.fill(0xffffffff);
    std::fill_n(pixels.begin(), side, 0);
    region = painter.keep(side, side, reinterpret_cast<const std::uint8_t*>(pixels.data()));
    atlasAge = painter.atlasAge();
  }
  return region;
}

// Between two heights of the stroke, in texels below its upper edge.
AtlasRegion partOf(AtlasRegion stroke, float lower, float upper) {
  stroke.least.y = stroke.most.y + lower;
  stroke.most.y += upper;
  stroke.isEven = true;
  return stroke;
}

// A cut from its right to its left. Between the inner two all is whole; to the outer two it fades.
struct Places {
  Vec2 right, wholeRight, wholeLeft, left;
};

float halfWidthAt(const StrokeCut& cut) {
  const float unit = glm::dot(cut.outward, cut.outward);
  return unit > 0 ? glm::dot(cut.edge, cut.outward) / unit : 0;
}

Places placesAt(const StrokeCut& cut, float pixel) {
  const Vec2 fade = cut.outward * pixel, end = cut.end * (pixel / 2);
  const Vec2 whole = halfWidthAt(cut) > pixel / 2 ? cut.edge - fade / 2.0f : Vec2(0);
  const Vec2 inner = cut.middle - end, outer = cut.middle + end;
  return {outer - whole - fade, inner - whole, inner + whole, outer + whole + fade};
}

}  // namespace

void drawStroke(Painter& painter, const StrokeCut& from, const StrokeCut& to, Color color) {
  const AtlasRegion& stroke = strokeIn(painter);
  const AtlasRegion cloth = partOf(stroke, 5, 4), edge = partOf(stroke, 1.5f, 0.5f);
  const float pixel = 1 / painter.pixelsPerUnit();
  color.a *= std::min((halfWidthAt(from) + halfWidthAt(to)) / pixel, 1.0f);

  const Places a = placesAt(from, pixel), b = placesAt(to, pixel);
  const auto draw = [&](const AtlasRegion& part, const std::array<Vec2, 4>& corners) {
    painter.shape(part, Mat4(1), corners, color);
  };
  draw(cloth, {a.wholeRight, b.wholeRight, b.wholeLeft, a.wholeLeft});
  draw(edge, {a.wholeLeft, b.wholeLeft, b.left, a.left});
  draw(edge, {a.wholeRight, b.wholeRight, b.right, a.right});
  if (from.end != Vec2(0)) draw(edge, {a.wholeRight, a.wholeLeft, a.left, a.right});
  if (to.end != Vec2(0)) draw(edge, {b.wholeRight, b.wholeLeft, b.left, b.right});
}

}  // namespace engine
