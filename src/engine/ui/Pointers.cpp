#include "engine/ui/Pointers.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"

namespace engine {
namespace {

bool isPadUsed(const InputSource::Pad& pad) {
  constexpr float push = 0.5f;  // of the way that a stick can be pushed
  return pad.pressed || std::any_of(std::begin(pad.axes), std::end(pad.axes),
                                    [](float axis) { return std::abs(axis) > push; });
}

bool areKeysOrPadsUsed() {
  const InputSource& hands = services().input;
  const auto& pads = hands.pads();
  return hands.wasAnyKeyPressed() || std::any_of(pads.begin(), pads.end(), isPadUsed);
}

}  // namespace

Pointers::Pointers() : _mouse(services().input.mousePosition()) {
  current().addStep(FrameOrder::Pointer, Delegate<float>::to<&Pointers::onFrame>(this));
}

void Pointers::onFrame(float) {
  const std::vector<Touch>& touches = services().input.touches();
  _isUsed = false;
  if (!touches.empty()) {
    followFinger(touches.front());
  } else if (_finger) {  // the finger is gone, though nothing has told that it was lifted
    lift(false);
    rest();
  } else {
    followMouse();
    if (_isShown && !_isUsed && !_pressedOn && areKeysOrPadsUsed()) rest();
  }
}

void Pointers::followMouse() {
  const InputSource& hands = services().input;
  const Vec2 movement = hands.mousePosition() - std::exchange(_mouse, hands.mousePosition());
  const bool isPressed = hands.wasPressed(MouseButton::Left);
  _isUsed = movement != Vec2(0) || isPressed || hands.wasReleased(MouseButton::Left);
  _isShown |= _isUsed;
  if (!_isShown) return;

  slideTo({_mouse, movement, false});
  if (hands.wasReleased(MouseButton::Left)) lift(true);
  if (isPressed) press();
  if (!hands.isHeld(MouseButton::Left)) lift(true);
  if (hands.wasReleased(MouseButton::Left)) slideTo(_event);
}

// One finger counts, from its landing until it lifts; those that join it don't.
void Pointers::followFinger(const Touch& touch) {
  const bool lands = touch.phase == Touch::Phase::Began;
  if (lands) {
    lift(false);
    _finger = touch.finger;
  }
  if (_finger != touch.finger) return;
  _isUsed = _isShown = true;
  slideTo({touch.position, touch.movement, true});
  if (lands) press();
  if (touch.phase < Touch::Phase::Ended) return;
  lift(touch.phase == Touch::Phase::Ended);
  rest();
}

void Pointers::slideTo(const PointerEvent& event) {
  _event = event;
  const bool rests = !event.isMoving() && !_pressedOn;
  if (rests && std::ranges::any_of(_targets, &PointerTarget::holdsResting)) return;
  Targets under = targetsAt(event.pixels);
  const auto holds = [](const Targets& list, const PointerTarget* target) {
    return std::find(list.begin(), list.end(), target) != list.end();
  };
  if (_pressedOn) std::erase_if(under, [&](auto& t) { return !holds(*_pressedOn, t.get()); });

  const Targets before(_targets.begin(), _targets.end());
  for (const Ref<PointerTarget>& target : before) {
    if (!target || !target->isUnderPointer() || holds(under, target.get())) continue;
    target->release(event);
    target->leave(event);
  }
  for (const Ref<PointerTarget>& target : under) {
    if (target && target->isRunning()) target->enter(event);
    if (target && target->isRunning() && _pressedOn) target->press(event);
  }
}

void Pointers::press() {
  _pressedOn = targetsAt(_event.pixels);
  slideTo(_event);
}

void Pointers::lift(bool isClick) {
  if (!_pressedOn) return;
  const Targets pressed = *std::exchange(_pressedOn, std::nullopt);
  for (const Ref<PointerTarget>& target : pressed) {
    if (!target || !target->isHeld()) continue;
    target->release(_event);
    if (isClick && target && target->isRunning()) target->click(_event);
  }
}

void Pointers::rest() {
  _finger.reset();
  _isShown = false;
  const Targets before(_targets.begin(), _targets.end());
  for (const Ref<PointerTarget>& target : before) {
    if (!target) continue;
    target->release(_event);
    target->leave(_event);
  }
}

namespace {

bool contains(const PointerTarget& target, Vec2 point) {
  const Vec2 fromMiddle = glm::abs(point - target.areaMiddle());
  return fromMiddle.x <= target.areaSize().x / 2 && fromMiddle.y <= target.areaSize().y / 2;
}

Vec2 localTo(const SceneObject& object, Vec3 world) {
  world.z = object.worldPosition().z;
  return Vec2(object.toLocal(world));
}

// The drawables on and under an object, without those that belong to another target.
template <class Action>
void forEachDrawable(const SceneObject& object, const Action& action) {
  for (const auto& component : object.components()) {
    const auto* drawable = partAs<Drawable>(*component);
    if (drawable && drawable->isRunning()) action(*drawable);
  }
  for (const SceneObject* child : object.children()) {
    if (child->isActive() && !child->get<PointerTarget>()) forEachDrawable(*child, action);
  }
}

// Those at a place that one camera shows, the one drawn last first. An area where nothing is drawn
// comes behind all others.
std::vector<PointerTarget*> targetsSeen(const Camera& camera, Vec2 pixels,
                                        const std::vector<PointerTarget*>& targets) {
  std::vector<std::pair<const Drawable*, PointerTarget*>> touched;
  std::vector<PointerTarget*> undrawn;
  const Vec3 place = camera.toWorld(pixels);
  for (PointerTarget* target : targets) {
    if (!camera.sees(target->object())) continue;
    const bool hasArea = target->areaSize() != Vec2(0);
    if (hasArea && !contains(*target, localTo(target->object(), place))) continue;
    const std::size_t before = touched.size();
    forEachDrawable(target->object(), [&](const Drawable& drawable) {
      if (hasArea || drawable.bounds().contains(localTo(drawable.object(), place))) {
        touched.emplace_back(&drawable, target);
      }
    });
    if (hasArea && touched.size() == before) undrawn.push_back(target);
  }

  std::vector<PointerTarget*> found;
  if (!touched.empty()) {
    const std::vector<DrawList::Entry>& drawn = DrawList::all().sorted();
    for (auto entry = drawn.rbegin(); entry != drawn.rend(); ++entry) {
      for (const auto& [drawable, target] : touched) {
        if (drawable == entry->drawable) found.push_back(target);
      }
    }
  }
  found.insert(found.end(), undrawn.begin(), undrawn.end());
  return found;
}

}  // namespace

// As far down as the pointer is let through.
Pointers::Targets Pointers::targetsAt(Vec2 pixels) const {
  Targets found;
  const std::vector<Camera*> cameras = Camera::all();
  for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
    for (PointerTarget* target : targetsSeen(**camera, pixels, _targets)) {
      found.emplace_back(target);
      if (!target->letsThrough()) return found;
    }
  }
  return found;
}

}  // namespace engine
