#include "engine/draw/LineRenderer.h"

namespace engine {
namespace {

// A short ribbon along the way that its object has just taken.
class Ribbon final : public Drawable {
 public:
  static void describe(Describe<Ribbon>& type) {
    type.base<Drawable>()
        .field("width", &Ribbon::_width)
        .field("color", &Ribbon::_color)
        .field("length", &Ribbon::_length)
        .field("seconds", &Ribbon::_seconds);
  }

  void draw(Painter& painter) const override {
    std::vector<Vec3> places;
    for (const Point& point : _way) places.push_back(point.place);
    drawTail(painter, Mat4(1), places, _width, _color);
  }
  Rect bounds() const override { return {}; }

 protected:
  void onLateFrame(float time) override {
    constexpr float leap = 20;  // nobody flies that far in a frame: the object was put there
    const Vec3 place = object().worldPosition();
    if (!_way.empty() && glm::distance(_way.back().place, place) > leap) _way.clear();
    for (Point& point : _way) point.age += time;
    _way.push_back({place, 0});
    shorten();
  }
  void onDisabled() override { _way.clear(); }

 private:
  struct Point {
    Vec3 place;
    float age;
  };

  void shorten() {
    float length = 0;
    std::size_t first = _way.size() - 1;
    while (first > 0 && length < _length && _way[first - 1].age <= _seconds) {
      length += glm::distance(_way[first].place, _way[first - 1].place);
      --first;
    }
    _way.erase(_way.begin(), _way.begin() + static_cast<std::ptrdiff_t>(first));
  }

  // Authored
  float _width = 2;
  Color _color;
  float _length = 14;     // at most
  float _seconds = 0.3f;  // after which it has caught up

  // Running
  std::vector<Point> _way;  // the latest last
};
const Registered<Ribbon> registered{"Ribbon"};

}  // namespace
}  // namespace engine
