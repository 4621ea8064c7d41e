#include "engine/draw/Ribbon.h"

#include "engine/draw/Stroke.h"

namespace engine {
namespace {

// Leaves out places that lie so near to one another that they give no direction.
std::vector<Vec3> withoutRests(const std::vector<Vec3>& way) {
  constexpr float least = 0.2f;
  std::vector<Vec3> moves;
  for (auto place = way.rbegin(); place != way.rend(); ++place) {
    if (moves.empty() || glm::distance(moves.back(), *place) > least) moves.push_back(*place);
  }
  std::ranges::reverse(moves);
  return moves;
}

// Something fast may turn a lot within a frame: the way between its places is a curve through all
// of them.
std::vector<Vec3> rounded(const std::vector<Vec3>& way) {
  constexpr float longest = 2;  // units of one piece
  std::vector<Vec3> places;
  for (std::size_t i = 0; i + 1 < way.size(); ++i) {
    const Vec3 &from = way[i], &to = way[i + 1];
    const float length = glm::distance(from, to);
    // Beside a much longer piece, a short one would otherwise make a loop.
    const auto atMost = [=](Vec3 step) {
      return step * std::min(1.0f, length / std::max(glm::length(step), 0.001f));
    };
    const Vec3 leaves = atMost((to - way[i > 0 ? i - 1 : i]) * 0.5f);
    const Vec3 arrives = atMost((way[std::min(i + 2, way.size() - 1)] - from) * 0.5f);
    const int steps = 1 + static_cast<int>(length / longest);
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

// From a tip at the first place to its whole width at the last. Around a sharp corner it is round.
std::vector<StrokeCut> cutsAlong(const std::vector<Vec3>& places, float width) {
  constexpr float sharp = 0.4f;  // radians
  float length = 0;
  for (std::size_t i = 1; i < places.size(); ++i) length += glm::distance(places[i - 1], places[i]);

  std::vector<StrokeCut> cuts;
  float come = 0, angle = 0;
  for (std::size_t i = 0; i < places.size(); ++i) {
    if (i > 0) come += glm::distance(places[i - 1], places[i]);
    const Vec2 next(i + 1 < places.size() ? places[i + 1] - places[i] : Vec3(0));
    const float nextAngle = next == Vec2(0) ? angle : std::atan2(next.y, next.x);
    const float turn = i > 0 ? std::remainder(nextAngle - angle, glm::two_pi<float>()) : 0;
    const int steps = static_cast<int>(std::abs(turn) / sharp);
    for (int step = 0; step <= steps; ++step) {
      const float part = steps > 0 ? static_cast<float>(step) / static_cast<float>(steps) : 0.5f;
      const float along = i > 0 ? angle + turn * part : nextAngle;
      const Vec2 left(-std::sin(along), std::cos(along));
      cuts.push_back({Vec2(places[i]), left * (width / 2 * come / length), left});
    }
    angle = nextAngle;
  }
  return cuts;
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
  std::vector<Vec3> way;
  for (const Point& point : _way) way.push_back(point.place);
  const std::vector<StrokeCut> cuts = cutsAlong(rounded(withoutRests(way)), _width);
  for (std::size_t i = 1; i < cuts.size(); ++i) drawStroke(painter, cuts[i - 1], cuts[i], _color);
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
