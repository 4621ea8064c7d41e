#include "engine/draw/Ribbon.h"

#include "engine/draw/LineRenderer.h"

namespace engine {
namespace {

// Who turns quickly comes far in a frame: between such places the way is a curve through all.
std::vector<Vec3> rounded(const std::vector<Vec3>& way) {
  constexpr float longest = 2;  // units of one piece
  std::vector<Vec3> places;
  for (std::size_t i = 0; i + 1 < way.size(); ++i) {
    const Vec3 &from = way[i], &to = way[i + 1];
    const Vec3 leaves = (to - way[i > 0 ? i - 1 : i]) * 0.5f;
    const Vec3 arrives = (way[std::min(i + 2, way.size() - 1)] - from) * 0.5f;
    const int steps = 1 + static_cast<int>(glm::distance(from, to) / longest);
    for (int step = 0; step < steps; ++step) {
      const float t = static_cast<float>(step) / static_cast<float>(steps);
      const float left = 1 - t;
      places.push_back((1 + 2 * t) * left * left * from + t * left * left * leaves +
                       t * t * (3 - 2 * t) * to - t * t * left * arrives);
    }
  }
  if (!way.empty()) places.push_back(way.back());
  return places;
}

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
  drawTail(painter, Mat4(1), rounded(places), _width, _color);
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
