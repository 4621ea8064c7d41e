#include "engine/ui/PointerLean.h"

#include "engine/objects/Engine.h"
#include "engine/system/Display.h"
#include "engine/ui/Pointers.h"

namespace engine {

static const Registered<PointerLean> registered{"PointerLean"};

void PointerLean::describe(Describe<PointerLean>& type) {
  type.base<Component>()
      .field("reach", &PointerLean::_reach)
      .field("seconds", &PointerLean::_seconds);
}

void PointerLean::onFrame(float time) {
  const Pointers& pointers = current().part<Pointers>();
  Vec2 goal(0);
  if (pointers.isShown()) {
    const Vec2 share = pointers.event().pixels / Vec2(services().display.pixels());
    goal = _reach * glm::clamp(share * 2.0f - 1.0f, -1.0f, 1.0f);
  }
  _lean += (goal - _lean) * (1 - std::exp(-2 * time / _seconds));
  object().setPosition(_home + Vec3(_aside + _lean, 0));
}

}  // namespace engine
