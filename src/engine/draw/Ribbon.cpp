#include "engine/draw/Ribbon.h"

#include "engine/draw/LineRenderer.h"

namespace engine {
namespace {

const Registered<Ribbon> registered{"Ribbon"};

}  // namespace

void Ribbon::describe(Describe<Ribbon>& type) {
  type.base<Drawable>()
      .field("width", &Ribbon::_width)
      .field("color", &Ribbon::_color)
      .field("length", &Ribbon::_length)
      .field("seconds", &Ribbon::_seconds);
}

void Ribbon::draw(Painter& painter) const {
  std::vector<Vec3> places;
  for (const Point& point : _way) places.push_back(point.place);
  drawTail(painter, Mat4(1), places, _width, _color);
}

void Ribbon::onLateFrame(float time) {
  constexpr float leap = 20;  // nobody flies that far in a frame: the object was put there
  const Vec3 place = object().worldPosition();
  if (!_way.empty() && glm::distance(_way.back().place, place) > leap) _way.clear();
  for (Point& point : _way) point.age += time;
  _way.push_back({place, 0});
  shorten();
}

void Ribbon::shorten() {
  float length = 0;
  std::size_t first = _way.size() - 1;
  while (first > 0 && length < _length && _way[first - 1].age <= _seconds) {
    length += glm::distance(_way[first].place, _way[first - 1].place);
    --first;
  }
  _way.erase(_way.begin(), _way.begin() + static_cast<std::ptrdiff_t>(first));
}

}  // namespace engine
