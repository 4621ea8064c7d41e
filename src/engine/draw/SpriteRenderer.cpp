#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/pictures/Picture.h"

namespace engine {

static const Registered<SpriteRenderer> registered{"SpriteRenderer"};

void SpriteRenderer::describe(Describe<SpriteRenderer>& type) {
  type.base<Drawable>()
      .field("picture", &SpriteRenderer::_picture)
      .field("pictures", &SpriteRenderer::_pictures)
      .field("frame", &SpriteRenderer::_frame)
      .field("color", &SpriteRenderer::_color)
      .field("size", &SpriteRenderer::_size)
      .field("flipX", &SpriteRenderer::_flipX)
      .field("border", &SpriteRenderer::_border)
      .field("shines", &SpriteRenderer::_shines)
      .method("setPicture", &SpriteRenderer::setPicture)
      .method("setFrame", &SpriteRenderer::setFrame)
      .method("setColor", &SpriteRenderer::setColor)
      .method("setFlipX", &SpriteRenderer::setFlipX);
}

void SpriteRenderer::setPicture(const Picture* picture) {
  _picture = picture;
  _pictures.clear();
  _frame = 0;
}

const Picture* SpriteRenderer::picture() const {
  if (frameCount() == 0) return nullptr;
  int frame = std::clamp(_frame, 0, frameCount() - 1);
  if (_picture && frame-- == 0) return _picture;
  return _pictures[frame];
}

Rect SpriteRenderer::bounds() const {
  const Picture* shown = picture();
  if (!shown) return {};
  Vec2 size = _size;
  if (size.x == 0) size.x = shown->size().x;
  if (size.y == 0) size.y = shown->size().y;
  return {size / -2.0f, size / 2.0f};
}

void SpriteRenderer::draw(Painter& painter) const {
  const Picture* shown = picture();
  if (!shown || _color.a <= 0) return;
  Rect rect = bounds();
  if (_flipX) std::swap(rect.least.x, rect.most.x);
  Finish finish = _finish;
  finish.shines = _shines;
  painter.setFinish(finish);
  shown->draw(painter, object().worldMatrix(), rect, _color, _border);
  painter.setFinish({});
}

}  // namespace engine
