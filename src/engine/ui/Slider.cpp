#include "engine/ui/Slider.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/ui/Pointers.h"

namespace engine {
namespace {

const Registered<Slider> registered{"Slider"};

constexpr float reach = 5;  // beside the track, for a thumb that aims at its end

}  // namespace

void Slider::describe(Describe<Slider>& type) {
  type.base<Widget>()
      .field("least", &Slider::_least)
      .field("most", &Slider::_most)
      .field("step", &Slider::_step)
      .field("value", &Slider::_value)
      .field("left", &Slider::_left)
      .field("right", &Slider::_right)
      .required("fill", &Slider::_fill)
      .required("knob", &Slider::_knob)
      .field("onChange", &Slider::_onChange)
      .field("onSettled", &Slider::_onSettled)
      .check<&Slider::check>();
}

void Slider::check(const Value& where) const {
  if (_most <= _least || _step <= 0 || _right <= _left) where.fail("a slider needs room to move");
}

void Slider::show(float value) {
  _value = std::clamp(value, _least, _most);
  const float length = (_right - _left) * (_value - _least) / (_most - _least);
  const Vec2 knob(_left + length, _knob->position().y);
  _knob->setPosition(Vec3(knob, 0));
  _fill->object().setActive(length > 0);
  _fill->object().setPosition(Vec3(_left + length / 2, knob.y, 0));
  _fill->setSize({length, _fill->size().y});
}

void Slider::turn(int steps) { change(_value + static_cast<float>(steps) * _step); }

// Always a whole number of steps from the least.
void Slider::change(float value) {
  const float steps = std::round((value - _least) / _step);
  const float before = _value;
  show(_least + steps * _step);
  if (_value == before) return;
  _isChanged = true;
  _onChange(_value);
}

void Slider::settle() {
  if (std::exchange(_isChanged, false)) _onSettled();
}

void Slider::onPointerPress(const PointerEvent& event) {
  const float x = placeOf(event).x;
  _isDragged = canBeChosen() && x > _left - reach && x < _right + reach;
}

void Slider::onFrame(float) {
  if (_isDragged) follow(current().part<Pointers>().event());
}

void Slider::onPointerRelease(const PointerEvent& event) {
  if (!std::exchange(_isDragged, false)) return;
  follow(event);
  settle();
}

void Slider::follow(const PointerEvent& event) {
  const float share = (placeOf(event).x - _left) / (_right - _left);
  change(_least + std::clamp(share, 0.0f, 1.0f) * (_most - _least));
}

}  // namespace engine
