#include "engine/draw/renderer/QuadList.h"

namespace engine {
namespace {

// From this size on, in pixels, it pays to leave the batch for one without blending.
constexpr float largeArea = 128 * 128;  // pixels

// Colours are multiplied by alpha already: without it they are added to what is there.
constexpr std::uint32_t withoutAlpha = 0x00ffffff;

std::uint32_t packed(const Color& color) {
  const auto part = [](float value, int shift) {
    return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f) << shift;
  };
  const float a = color.a;
  return part(color.r * a, 0) | part(color.g * a, 8) | part(color.b * a, 16) | part(a, 24);
}

// The version of a picture that shows this many texels of its full size on each pixel. Up to one
// and a half of its own are smooth enough.
int versionFor(float texels) {
  int version = 0;
  for (; texels > 1.5f && version < Atlas::versions - 1; texels /= 2) ++version;
  return version;
}

Vec2 sizeOf(const AtlasRegion& region) { return glm::abs(region.most - region.least); }

// In texels, from the upper left.
Rect solidPartOf(const AtlasRegion& region) {
  const Vec2 least = glm::max(region.solid.least, Vec2(region.least.x, region.most.y));
  return {least, glm::max(least, glm::min(region.solid.most, Vec2(region.most.x, region.least.y)))};
}

std::array<Vec2, 4> cornersOf(const Rect& rect) {
  return {rect.least, Vec2(rect.most.x, rect.least.y), rect.most, Vec2(rect.least.x, rect.most.y)};
}

}  // namespace

void QuadList::clear() {
  _vertices.clear();
  _batches.clear();
  _batchesBefore = 0;
}

void QuadList::look(const Mat4& projection, glm::ivec2 pixels, float pixelsPerUnit) {
  _projection = projection;
  _halfPixels = Vec2(pixels) * 0.5f;
  _pixelsPerUnit = pixelsPerUnit;
  _batchesBefore = _batches.size();
}

void QuadList::quad(const AtlasRegion& region, const Mat4& place, const Rect& rect,
                    const Color& color) {
  const Rect solid = solidPartOf(region);
  if (!isLargeAndUpright(solid.size() / sizeOf(region) * rect.size(), place)) {
    return shape(region, place, cornersOf(rect), color);
  }
  // In the solid part nothing is blended, and software renderers skip what lies behind.
  const auto draw = [&](Vec2 lowerLeft, Vec2 upperRight) {  // texels
    if (lowerLeft.x >= upperRight.x || lowerLeft.y <= upperRight.y) return;
    const auto onRect = [&](Vec2 texel) {
      return rect.least + (texel - region.least) / (region.most - region.least) * rect.size();
    };
    AtlasRegion part = region;
    part.least = lowerLeft;
    part.most = upperRight;
    shape(part, place, cornersOf({onRect(lowerLeft), onRect(upperRight)}), color);
  };
  const float left = solid.least.x, right = solid.most.x;
  const float upper = solid.least.y, lower = solid.most.y;
  draw(region.least, {region.most.x, lower});
  draw({region.least.x, lower}, {left, upper});
  draw({right, lower}, {region.most.x, upper});
  draw({region.least.x, upper}, region.most);
  draw({left, lower}, {right, upper});
}

// What leans stays in one piece, since one might see through the cuts.
bool QuadList::isLargeAndUpright(Vec2 size, const Mat4& place) const {
  const Vec2 right(_projection * place[0]), up(_projection * place[1]);
  const Vec2 pixels = size * Vec2(right.x, up.y) * _halfPixels;
  return right.y == 0 && up.x == 0 && std::abs(pixels.x * pixels.y) >= largeArea;
}

void QuadList::shape(const AtlasRegion& region, const Mat4& place,
                     const std::array<Vec2, 4>& inPlace, const Color& color) {
  const Vec2 right(_projection * place[0]), up(_projection * place[1]);
  const Vec2 origin(_projection * place[3]);
  std::array<Vec2, 4> corners;
  for (int i = 0; i < 4; ++i) corners[i] = origin + right * inPlace[i].x + up * inPlace[i].y;

  const Vec2 least = glm::min(glm::min(corners[0], corners[1]), glm::min(corners[2], corners[3]));
  const Vec2 most = glm::max(glm::max(corners[0], corners[1]), glm::max(corners[2], corners[3]));
  if (least.x >= 1 || least.y >= 1 || most.x <= -1 || most.y <= -1) return;

  const float width = glm::length((corners[1] - corners[0]) * _halfPixels);
  const float height = glm::length((corners[3] - corners[0]) * _halfPixels);
  const bool canBeOpaque = region.isSolid() && color.a >= 1 && !_finish.shines && _finish.isPlain();
  const bool isLarge = width * height >= largeArea;
  if (_batches.size() == _batchesBefore || _batches.back().finish != _finish ||
      (_batches.back().isOpaque ? !canBeOpaque : canBeOpaque && isLarge)) {
    _batches.push_back({quadCount(), canBeOpaque && isLarge, _finish});
  }

  const Vec2 texels = sizeOf(region);
  const auto [fewer, more] = std::minmax({texels.x / width, texels.y / height});
  const float softer = _finish.isShape ? 2 : 1;  // a shape shows nothing but its edge
  const int version = versionFor((region.isEven ? fewer : more) * softer);
  const Rect source = Atlas::smaller(region, version);

  const std::uint32_t tint = packed(color) & (_finish.shines ? withoutAlpha : ~0u);
  _vertices.push_back({corners[0], source.least, tint});
  _vertices.push_back({corners[1], {source.most.x, source.least.y}, tint});
  _vertices.push_back({corners[2], source.most, tint});
  _vertices.push_back({corners[3], {source.least.x, source.most.y}, tint});
}

}  // namespace engine
