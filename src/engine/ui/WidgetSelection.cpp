#include "engine/ui/WidgetSelection.h"

#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/ui/Pointers.h"

namespace engine {
namespace {

const Registered<WidgetSelection> registered{"WidgetSelection"};

bool wasPressed(const InputSource& hands, PadButton button) {
  const auto& pads = hands.pads();
  return std::any_of(pads.begin(), pads.end(), [=](auto& pad) { return pad.wasPressed(button); });
}

Vec2 pushOf(const InputSource& hands) {
  Vec2 push(hands.isHeld(Key::Right) - hands.isHeld(Key::Left),
            hands.isHeld(Key::Up) - hands.isHeld(Key::Down));
  for (const InputSource::Pad& pad : hands.pads()) {
    push += Vec2(pad.isHeld(PadButton::Right) - pad.isHeld(PadButton::Left),
                 pad.isHeld(PadButton::Up) - pad.isHeld(PadButton::Down));
    push += Vec2(pad.axis(PadAxis::LeftX), pad.axis(PadAxis::LeftY));
  }
  return push;
}

Vec2 vectorOf(Direction direction) {
  constexpr Vec2 all[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
  return all[static_cast<int>(direction)];
}

bool isSideways(Direction direction) {
  return direction == Direction::Left || direction == Direction::Right;
}

Direction opposite(Direction direction) {
  using enum Direction;
  constexpr Direction all[] = {Down, Up, Right, Left};
  return all[static_cast<int>(direction)];
}

// A slanted push stays with the direction that it had.
std::optional<Direction> directionOf(Vec2 push, float deadZone, std::optional<Direction> before) {
  if (before && glm::dot(push, vectorOf(*before)) > deadZone) return before;
  if (std::max(std::abs(push.x), std::abs(push.y)) <= deadZone) return std::nullopt;
  if (std::abs(push.x) > std::abs(push.y)) return push.x > 0 ? Direction::Right : Direction::Left;
  return push.y > 0 ? Direction::Up : Direction::Down;
}

}  // namespace

void WidgetSelection::describe(Describe<WidgetSelection>& type) {
  type.base<Component>()
      .field("first", &WidgetSelection::_first)
      .field("wraps", &WidgetSelection::_wraps)
      .field("stick", &WidgetSelection::_stick)
      .field("turning", &WidgetSelection::_turning)
      .field("deadZone", &WidgetSelection::_deadZone)
      .field("onCancel", &WidgetSelection::_onCancel)
      .method("next", &WidgetSelection::next)
      .frameOrder(FrameOrder::Pointer);
}

void WidgetSelection::onStart() {
  if (_first) select(_first.get());
}

void WidgetSelection::onFrame(float time) {
  if (current().part<Pointers>().isShown()) followPointer();
  const Hands hands = readHands();
  followStick(hands.push, time);
  if (hands.confirms && isAwake()) selected()->confirm();
  if (hands.cancels && canCancel()) cancel();
}

WidgetSelection::Hands WidgetSelection::readHands() const {
  const InputSource& hands = services().input;
  return {.push = pushOf(hands),
          .confirms = hands.wasPressed(Key::Enter) || hands.wasPressed(Key::Space) ||
                      wasPressed(hands, PadButton::South),
          .cancels = hands.wasPressed(Key::Escape) || wasPressed(hands, PadButton::East)};
}

void WidgetSelection::followPointer() {
  Widget* under = nullptr;
  for (Widget* widget : choices()) {
    if (widget->isUnderPointer()) under = widget;
  }
  select(under);
}

void WidgetSelection::followStick(Vec2 push, float time) {
  const std::optional<Direction> direction = directionOf(push, _deadZone, _held);
  if (direction != _held) {
    if (_held && isSideways(*_held) && selected()) selected()->endTurn();
    _stick.release();
    _turning.release();
  }
  _held = direction;
  const bool isTurning =
      direction && isSideways(*direction) && selected() && selected()->isTurnable();
  HeldStick& stick = isTurning ? _turning : _stick;
  if (!stick.step(direction.has_value(), time)) return;
  if (!isTurning) return next(*direction);
  current().part<Pointers>().rest();
  selected()->turn(*direction == Direction::Right ? 1 : -1);
}

// The first touch of a key only shows where the selection is; unless there is no choice.
bool WidgetSelection::isAwake() {
  if (selected()) return true;
  const std::vector<Widget*> all = choices();
  if (all.empty()) return false;
  const bool isLastThere = std::find(all.begin(), all.end(), _last.get()) != all.end();
  select(isLastThere ? _last.get() : all.front());
  return all.size() == 1;
}

void WidgetSelection::next(Direction direction) {
  current().part<Pointers>().rest();
  if (!isAwake()) return;
  Widget* to = nearest(*selected(), direction);
  if (!to && _wraps) to = farthest(*selected(), opposite(direction));
  if (to) select(to);
}

Widget* WidgetSelection::selected() const {
  return _selected && _selected->canBeChosen() ? _selected.get() : nullptr;
}

void WidgetSelection::select(Widget* widget) {
  if (_selected == widget) return;
  const Ref<Widget> before = std::exchange(_selected, widget);
  if (widget) _last = widget;
  if (before) before->setSelected(false);
  if (_selected) _selected->setSelected(true);
}

std::vector<Widget*> WidgetSelection::choices() const {
  std::vector<Widget*> all = object().getAllInChildren<Widget>();
  std::erase_if(all, [](const Widget* widget) { return !widget->canBeChosen(); });
  return all;
}

// The one that was named; otherwise what lies straight ahead counts as nearer than what lies aside.
Widget* WidgetSelection::nearest(const Widget& from, Direction direction) const {
  Widget* neighbour = from.neighbour(direction);
  if (neighbour && neighbour->canBeChosen()) return neighbour;
  const Vec2 forward = vectorOf(direction);
  Widget* best = nullptr;
  float leastCost = std::numeric_limits<float>::max();
  for (Widget* widget : choices()) {
    const Vec2 way(widget->object().worldPosition() - from.object().worldPosition());
    const float ahead = glm::dot(way, forward);
    const float aside = std::abs(way.x * forward.y - way.y * forward.x);
    const float cost = ahead + 2 * aside;
    if (widget == &from || ahead <= aside / 4 || cost >= leastCost) continue;
    best = widget;
    leastCost = cost;
  }
  return best;
}

Widget* WidgetSelection::farthest(Widget& from, Direction direction) const {
  Widget* last = &from;
  for (std::size_t left = choices().size(); left > 0; --left) {
    if (Widget* next = nearest(*last, direction)) last = next;
  }
  return last;
}

}  // namespace engine
