#include "engine/draw/QuadList.h"

namespace engine {
namespace {

// From this size on, in pixels, it pays to leave the batch for one without blending.
constexpr float largeArea = 128 * 128;

std::uint32_t packed(const Color& color) {
  const auto part = [](float value, int shift) {
    return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f) << shift;
  };
  const float a = color.a;
  return part(color.r * a, 0) | part(color.g * a, 8) | part(color.b * a, 16) | part(a, 24);
}

}  // namespace

void QuadList::clear() {
  _vertices.clear();
  _batches.clear();
}

void QuadList::look(const Mat4& projection, glm::ivec2 pixels, float pixelsPerUnit) {
  _projection = projection;
  _halfPixels = Vec2(pixels) * 0.5f;
  _pixelsPerUnit = pixelsPerUnit;
}

void QuadList::quad(const AtlasRegion& region, const Mat4& place, const Rect& rect,
                    const Color& color) {
  const Vec2 right(_projection * place[0]), up(_projection * place[1]);
  const Vec2 corner = Vec2(_projection * place[3]) + right * rect.least.x + up * rect.least.y;
  const Vec2 width = right * rect.size().x, height = up * rect.size().y;

  const Vec2 middle = corner + (width + height) * 0.5f;
  const Vec2 reach = (glm::abs(width) + glm::abs(height)) * 0.5f;
  const Vec2 distance = glm::abs(middle) - reach;
  if (distance.x >= 1 || distance.y >= 1) return;

  const bool canBeOpaque = region.isOpaque && color.a >= 1;
  const Vec2 across = width * _halfPixels, upward = height * _halfPixels;
  const bool isLarge = std::abs(across.x * upward.y - across.y * upward.x) >= largeArea;
  if (_batches.empty() || (_batches.back().isOpaque ? !canBeOpaque : canBeOpaque && isLarge)) {
    _batches.push_back({quadCount(), canBeOpaque && isLarge});
  }

  const std::uint32_t tint = packed(color);
  const auto page = static_cast<std::uint32_t>(region.page);
  _vertices.push_back({corner, region.least, tint, page});
  _vertices.push_back({corner + width, {region.most.x, region.least.y}, tint, page});
  _vertices.push_back({corner + width + height, region.most, tint, page});
  _vertices.push_back({corner + height, {region.least.x, region.most.y}, tint, page});
}

}  // namespace engine
