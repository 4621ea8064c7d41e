#include "engine/draw/SpriteTiles.h"

#include "engine/draw/pictures/Picture.h"

namespace engine {

static const Registered<SpriteTiles> registered{"SpriteTiles"};

void SpriteTiles::describe(Describe<SpriteTiles>& type) {
  type.base<Drawable>()
      .required("picture", &SpriteTiles::_picture)
      .field("color", &SpriteTiles::_color)
      .field("count", &SpriteTiles::_count)
      .field("step", &SpriteTiles::_step);
}

namespace {

Vec2 stepOf(const Vec2& authored, const Vec2& size) {
  return {authored.x != 0 ? authored.x : size.x, authored.y != 0 ? authored.y : size.y};
}

}  // namespace

Rect SpriteTiles::bounds() const {
  if (!_picture) return {};
  const Vec2 steps(_count[0] - 1, _count[1] - 1);
  const Vec2 size = _picture->size() + steps * stepOf(_step, _picture->size());
  return {size / -2.0f, size / 2.0f};
}

void SpriteTiles::draw(Painter& painter) const {
  if (!_picture) return;
  const Vec2 size = _picture->size();
  const Vec2 first = bounds().least;
  for (int y = 0; y < _count[1]; ++y) {
    for (int x = 0; x < _count[0]; ++x) {
      const Vec2 least = first + Vec2(x, y) * stepOf(_step, size);
      _picture->draw(painter, object().worldMatrix(), {least, least + size}, _color);
    }
  }
}

}  // namespace engine
