#include "engine/draw/SpriteRenderer.h"

namespace engine {
namespace {

// Paints everything in one colour and a little aside.
class ShapePainter final : public Painter {
 public:
  ShapePainter(Painter& painter, const Color& color) : _painter(painter), _color(color) {}

  void moveAside(Vec2 way) { _aside = way; }

  void quad(const AtlasRegion& region, const Mat4& place, const Rect& rect,
            const Color& color) override {
    _painter.quad(region, moved(place), rect, tinted(color));
  }
  void shape(const AtlasRegion& region, const Mat4& place, const std::array<Vec2, 4>& corners,
             const Color& color) override {
    _painter.shape(region, moved(place), corners, tinted(color));
  }
  AtlasRegion keep(int width, int height, const std::uint8_t* rgba) override {
    return _painter.keep(width, height, rgba);
  }
  std::uint32_t atlasAge() const override { return _painter.atlasAge(); }
  bool hasTimeFor(int texels) override { return _painter.hasTimeFor(texels); }
  float pixelsPerUnit() const override { return _painter.pixelsPerUnit(); }

 private:
  Mat4 moved(Mat4 place) const {
    place[3] += Vec4(_aside, 0, 0);
    return place;
  }
  Color tinted(const Color& color) const {
    return {_color.r, _color.g, _color.b, _color.a * color.a};
  }

  Painter& _painter;
  Color _color;
  Vec2 _aside{0};
};

// A rim of light around all that the pictures on and below its object show. Its order puts it
// behind them.
class Rim final : public Drawable {
 public:
  static void describe(Describe<Rim>& type) {
    type.base<Drawable>().field("width", &Rim::_width).field("color", &Rim::_color);
  }

  void draw(Painter& painter) const override {
    const int sides = sidesFor(_width * painter.pixelsPerUnit());
    ShapePainter shapes(painter, _color);
    painter.setFinish({.isShape = true});
    for (const SpriteRenderer* picture : object().getAllInChildren<SpriteRenderer>()) {
      if (!picture->isRunning()) continue;
      for (int i = 0; i < sides; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / sides;
        shapes.moveAside(Vec2(std::cos(angle), std::sin(angle)) * _width);
        picture->draw(shapes);
      }
    }
    painter.setFinish({});
  }
  Rect bounds() const override { return {}; }

 private:
  // As many as it takes to be round to a quarter of a pixel.
  static int sidesFor(float pixels) {
    const float sides = glm::pi<float>() * std::sqrt(2 * std::max(pixels, 0.0f));
    return std::clamp(static_cast<int>(std::ceil(sides)), 8, 16);
  }

  float _width = 0.4f;
  Color _color;
};
const Registered<Rim> registered{"Rim"};

}  // namespace
}  // namespace engine
