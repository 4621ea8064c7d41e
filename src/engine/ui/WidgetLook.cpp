#include "engine/ui/WidgetLook.h"

#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Picture.h"

namespace engine {

static const Registered<WidgetLook> registered{"WidgetLook"};

void WidgetLook::Pose::describe(Describe<Pose>& type) {
  type.field("picture", &Pose::picture).field("scale", &Pose::scale).field("tint", &Pose::tint);
}

void WidgetLook::describe(Describe<WidgetLook>& type) {
  type.base<Component>()
      .field("onHighlight", &WidgetLook::_onHighlight)
      .field("onPress", &WidgetLook::_onPress)
      .field("animator", &WidgetLook::_animator)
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
  _tint = _normal.tint;
}

// The first state is there from the start and goes without a sound.
void WidgetLook::follow(Widget::State state) {
  const std::optional<Widget::State> before = std::exchange(_state, state);
  if (before == state) return;
  if (_animator) _animator->setTrigger(enumName(state));
  if (!before) return;
  if (state == Widget::State::Pressed) _onPress();
  if (state == Widget::State::Highlighted && before == Widget::State::Normal) _onHighlight();
}

const WidgetLook::Pose& WidgetLook::pose() const {
  const Pose* const poses[] = {&_normal, &_highlighted, &_pressed, &_disabled};
  return *poses[static_cast<int>(_state.value_or(Widget::State::Normal))];
}

void WidgetLook::onFrame(float time) {
  if (_widget) follow(_widget->state());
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
