#include "engine/ui/WidgetLook.h"

#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"

namespace engine {

static const Registered<WidgetLook> registered{"WidgetLook"};

void WidgetLook::Pose::describe(Describe<Pose>& type) {
  type.field("picture", &Pose::picture).field("scale", &Pose::scale).field("tint", &Pose::tint);
}

void WidgetLook::describe(Describe<WidgetLook>& type) {
  type.base<Component>()
      .field("face", &WidgetLook::_face)
      .field("body", &WidgetLook::_body)
      .field("normal", &WidgetLook::_normal)
      .field("highlighted", &WidgetLook::_highlighted)
      .field("pressed", &WidgetLook::_pressed)
      .field("disabled", &WidgetLook::_disabled)
      .field("swings", &WidgetLook::_swings)
      .field("damping", &WidgetLook::_damping);
}

void WidgetLook::onStart() {
  _widget = object().get<Widget>();
  if (!_body && _face) _body = &_face->object();
  if (_body) _size = _body->scale();
  _tint = pose().tint;
}

const WidgetLook::Pose& WidgetLook::pose() const {
  switch (_widget ? _widget->state() : Widget::State::Normal) {
    case Widget::State::Normal:
      return _normal;
    case Widget::State::Highlighted:
      return _highlighted;
    case Widget::State::Pressed:
      return _pressed;
    case Widget::State::Disabled:
      return _disabled;
  }
  return _normal;
}

void WidgetLook::onFrame(float time) {
  const Pose& goal = pose();
  swing(goal.scale, time);
  if (_body) _body->setScale(_size * Vec3(_scale, 1));
  if (!_face) return;

  const float share = 1 - std::exp(-15 * time);
  const auto ease = [=](float& from, float to) { from += (to - from) * share; };
  ease(_tint.r, goal.tint.r);
  ease(_tint.g, goal.tint.g);
  ease(_tint.b, goal.tint.b);
  ease(_tint.a, goal.tint.a);
  _face->setColor(_tint);
  const Picture* picture = goal.picture ? goal.picture : _normal.picture;
  if (picture && picture != _face->picture()) _face->setPicture(picture);
}

// A damped spring, in steps short enough to stay calm after a slow frame.
void WidgetLook::swing(const Vec2& goal, float time) {
  constexpr float longestStep = 1 / 120.0f;
  const float pull = 2 * glm::pi<float>() * _swings;
  for (float left = std::min(time, 0.25f); left > 0; left -= longestStep) {
    const float step = std::min(left, longestStep);
    _speed += ((goal - _scale) * pull * pull - _speed * 2.0f * _damping * pull) * step;
    _scale += _speed * step;
  }
}

}  // namespace engine
