#include "engine/ui/PointerTarget.h"

#include "engine/draw/Camera.h"
#include "engine/objects/Engine.h"
#include "engine/ui/Pointers.h"

namespace engine {

static const Registered<PointerTarget> registered{"PointerTarget"};

void PointerTarget::describe(Describe<PointerTarget>& type) {
  type.base<Component>()
      .field("areaSize", &PointerTarget::_areaSize)
      .field("areaMiddle", &PointerTarget::_areaMiddle)
      .field("letsThrough", &PointerTarget::_letsThrough)
      .field("holdsResting", &PointerTarget::_holdsResting)
      .field("onPointerEnter", &PointerTarget::_onPointerEnter)
      .field("onPointerLeave", &PointerTarget::_onPointerLeave)
      .field("onPointerPress", &PointerTarget::_onPointerPress)
      .field("onPointerRelease", &PointerTarget::_onPointerRelease)
      .field("onPointerClick", &PointerTarget::_onPointerClick)
      .frameOrder(FrameOrder::Pointer);
}

void PointerTarget::onEnabled() { current().part<Pointers>().add(*this); }

void PointerTarget::onDisabled() {
  Pointers& pointers = current().part<Pointers>();
  pointers.remove(*this);
  release(pointers.event());
  leave(pointers.event());
}

Vec2 PointerTarget::placeOf(const PointerEvent& event) const {
  const Camera* camera = Camera::showing(object());
  return camera ? Vec2(object().toLocal(camera->toWorld(event.pixels))) : Vec2(0);
}

void PointerTarget::enter(const PointerEvent& event) {
  if (std::exchange(_isUnder, true)) return;
  _onPointerEnter();
  onPointerEnter(event);
}

void PointerTarget::leave(const PointerEvent& event) {
  if (!std::exchange(_isUnder, false)) return;
  _onPointerLeave();
  onPointerLeave(event);
}

void PointerTarget::press(const PointerEvent& event) {
  if (std::exchange(_isHeld, true)) return;
  _onPointerPress();
  onPointerPress(event);
}

void PointerTarget::release(const PointerEvent& event) {
  if (!std::exchange(_isHeld, false)) return;
  _onPointerRelease();
  onPointerRelease(event);
}

void PointerTarget::click(const PointerEvent& event) {
  _onPointerClick();
  onPointerClick(event);
}

}  // namespace engine
