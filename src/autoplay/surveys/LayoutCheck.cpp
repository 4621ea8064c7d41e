#include "autoplay/surveys/LayoutCheck.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/system/Display.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Widget.h"

namespace N_game {
namespace {

using engine::Camera;
using engine::Rect;
using engine::TextRenderer;
using engine::Vec2;

constexpr float leastPixels = 8.5f;  // of a letter's size: capitals take 0.7 of it
constexpr float tolerance = 0.25f;   // in parts of the letters' size
constexpr float leastAlpha = 0.3f;   // what is fainter is on its way in or out

// A drawable's place in the window. It may be turned.
using Corners = std::array<Vec2, 4>;

Corners cornersOf(const engine::Drawable& drawable, const Camera& camera) {
  const Rect rect = drawable.bounds();
  const auto corner = [&](float x, float y) {
    const engine::Vec4 place = drawable.object().worldMatrix() * engine::Vec4(x, y, 0, 1);
    return camera.toPixels(engine::Vec3(place));
  };
  return {corner(rect.least.x, rect.least.y), corner(rect.most.x, rect.least.y),
          corner(rect.most.x, rect.most.y), corner(rect.least.x, rect.most.y)};
}

Vec2 middleOf(const Corners& corners) { return (corners[0] + corners[2]) * 0.5f; }

std::pair<float, float> shadow(const Corners& corners, Vec2 axis) {
  std::pair<float, float> range{1e9f, -1e9f};
  for (const Vec2& corner : corners) {
    range.first = std::min(range.first, glm::dot(corner, axis));
    range.second = std::max(range.second, glm::dot(corner, axis));
  }
  return range;
}

// How far one would have to move to clear the other; below 0 they are apart.
float overlap(const Corners& a, const Corners& b) {
  float least = 1e9f;
  for (const Corners* one : {&a, &b}) {
    for (int side = 0; side < 2; ++side) {
      const Vec2 axis = engine::directionOf((*one)[side + 1] - (*one)[side]);
      const auto [leastA, mostA] = shadow(a, axis);
      const auto [leastB, mostB] = shadow(b, axis);
      least = std::min({least, mostA - leastB, mostB - leastA});
    }
  }
  return least;
}

// How far the inner one reaches out of the outer one.
float excess(const Corners& inner, const Corners& outer) {
  float most = 0;
  for (int side = 0; side < 2; ++side) {
    const Vec2 axis = engine::directionOf(outer[side + 1] - outer[side]);
    const auto [leastInner, mostInner] = shadow(inner, axis);
    const auto [leastOuter, mostOuter] = shadow(outer, axis);
    most = std::max({most, leastOuter - leastInner, mostInner - mostOuter});
  }
  return most;
}

bool contains(const Corners& corners, Vec2 point) {
  return excess({point, point, point, point}, corners) <= 0;
}

struct Shown {
  const engine::Drawable* drawable;
  const TextRenderer* text;  // or none
  Corners corners;
  float pixels = 0;  // of its letters
  bool isSolid = false;
};

// All that the window shows, the lowest first.
std::vector<Shown> shownNow() {
  std::vector<Shown> all;
  for (const Camera* camera : Camera::all()) {
    const float scale = static_cast<float>(camera->pixels().y) / (2 * camera->size());
    for (const engine::DrawList::Entry& entry : engine::DrawList::all().sorted()) {
      const engine::Drawable& drawable = *entry.drawable;
      if (!drawable.isRunning() || !camera->sees(drawable.object())) continue;
      Shown shown{&drawable, dynamic_cast<const TextRenderer*>(&drawable), {}};
      if (shown.text) {
        if (shown.text->color().a < leastAlpha || shown.text->measure().x <= 0) continue;
        shown.pixels = shown.text->shownSize() * scale *
                       glm::length(engine::Vec3(drawable.object().worldMatrix()[1]));
        if (shown.pixels < 1) continue;  // folded away
      } else if (const auto* sprite = dynamic_cast<const engine::SpriteRenderer*>(&drawable)) {
        if (!sprite->picture() || sprite->color().a < leastAlpha) continue;
        shown.isSolid = sprite->color().a > 0.55f;
      } else {
        continue;
      }
      shown.corners = cornersOf(drawable, *camera);
      const bool isFolded = shown.corners[0] == shown.corners[2];  // and covers nothing
      if (!isFolded) all.push_back(shown);
    }
  }
  return all;
}

std::string pathOf(const engine::SceneObject& last) {
  std::string path;
  const engine::SceneObject* object = &last;
  for (int up = 0; object && up < 4; ++up, object = object->parent()) {
    path = object->name() + (path.empty() ? "" : "/") + path;
  }
  return path;
}

std::string nameOf(const Shown& shown) {
  const std::string path = pathOf(shown.drawable->object());
  return shown.text ? path + " \"" + shown.text->text().substr(0, 48) + "\"" : path;
}

class Check {
 public:
  std::vector<std::string> faults() {
    for (std::size_t i = 0; i < _all.size(); ++i) {
      if (_all[i].text && isSeen(i)) checkText(i);
    }
    for (const auto* widget : engine::current().findAll<engine::Widget>()) {
      if (widget->canBeChosen() && isInPlay(widget->object())) checkButton(*widget);
    }
    return std::move(_faults);
  }

  std::vector<std::string> texts() const {
    std::vector<std::string> lines;
    for (std::size_t i = 0; i < _all.size(); ++i) {
      if (!_all[i].text || !isSeen(i)) continue;
      const Vec2 middle = middleOf(_all[i].corners);
      lines.push_back(std::to_string(std::lround(middle.x)) + " " +
                      std::to_string(std::lround(_size.y - middle.y)) + " " + _all[i].text->text());
    }
    return lines;
  }

 private:
  void add(const Shown& shown, const std::string& fault) {
    _faults.push_back(nameOf(shown) + " " + fault);
  }

  bool isCovered(Vec2 place, std::size_t after, std::size_t before) const {
    for (std::size_t i = after + 1; i < before; ++i) {
      if (_all[i].isSolid && contains(_all[i].corners, place)) return true;
    }
    return false;
  }
  bool isSeen(std::size_t text) const {
    const Vec2 middle = middleOf(_all[text].corners);
    return contains(_window, middle) && !isCovered(middle, text, _all.size());
  }

  // In front of whatever fills the window, such as a prompt's shade.
  bool isInPlay(const engine::SceneObject& object) const {
    const auto fills = [&](const Shown& shown) {
      return shown.isSolid && excess(_window, shown.corners) <= 0;
    };
    const auto front = std::find_if(_all.rbegin(), _all.rend(), fills);
    return std::any_of(_all.rbegin(), front, [&](const Shown& shown) {
      const engine::SceneObject* part = &shown.drawable->object();
      while (part && part != &object) part = part->parent();
      return part && shown.isSolid && overlap(shown.corners, _window) > 1;
    });
  }

  // Is it in the window, and does no other take the pointer away?
  void checkButton(const engine::Widget& button) {
    const Camera* camera = Camera::showing(button.object());
    if (!camera) return;
    const Vec2 middle = camera->toPixels(button.object().worldPosition());
    if (!contains(_window, middle)) {
      return _faults.push_back(pathOf(button.object()) + " is outside the window");
    }
    const auto targets = engine::current().part<engine::Pointers>().targetsAt(middle);
    const auto* other =
        targets.empty() ? nullptr : dynamic_cast<const engine::Widget*>(targets.back().get());
    if (!other || other == &button || !other->canBeChosen()) return;
    _faults.push_back(pathOf(button.object()) + " can't be pressed for " + pathOf(other->object()));
  }

  void checkText(std::size_t place) {
    const Shown& shown = _all[place];
    const float play = shown.pixels * tolerance;
    if (!shown.text->fits()) add(shown, "does not fit its place");
    if (shown.pixels < leastPixels) {
      add(shown, "is tiny: " + std::to_string(std::lround(shown.pixels)) + " pixels");
    }
    if (excess(shown.corners, _window) > play) add(shown, "leaves the window");
    const bool isIcon = shown.text->text().starts_with("<q=") || shown.text->text().size() < 4;
    if (const Shown* board = isIcon ? nullptr : boardOf(place);
        board && excess(shown.corners, board->corners) > play) {
      add(shown, "is wider than " + nameOf(*board));
    }
    for (std::size_t i = place + 1; i < _all.size(); ++i) {
      const Shown& other = _all[i];
      if (!other.text || other.text->text() == shown.text->text()) continue;  // its shadow
      if (overlap(shown.corners, other.corners) <= play) continue;
      if (isSeen(i) && !isCovered(middleOf(other.corners), place, i)) {
        add(shown, "is under " + nameOf(other));
      }
    }
  }

  // What a text is written on: the last sprite below it that belongs to the same thing.
  const Shown* boardOf(std::size_t text) const {
    const engine::SceneObject* parent = _all[text].drawable->object().parent();
    const Vec2 middle = middleOf(_all[text].corners);
    for (std::size_t i = text; i-- > 0;) {
      const engine::SceneObject& object = _all[i].drawable->object();
      const bool isNear = &object == &_all[text].drawable->object() || &object == parent ||
                          (parent && object.parent() == parent);
      if (!_all[i].text && _all[i].isSolid && isNear && contains(_all[i].corners, middle)) {
        return &_all[i];
      }
    }
    return nullptr;
  }

  const std::vector<Shown> _all = shownNow();
  const Vec2 _size{engine::services().display.pixels()};
  const Corners _window{Vec2(0, 0), Vec2(_size.x, 0), _size, Vec2(0, _size.y)};
  std::vector<std::string> _faults;
};

}  // namespace

std::vector<std::string> layoutFaults() { return Check().faults(); }
std::vector<std::string> textsSeen() { return Check().texts(); }

}  // namespace N_game
