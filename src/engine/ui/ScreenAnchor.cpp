#include "engine/ui/ScreenAnchor.h"

#include "engine/draw/Camera.h"

namespace engine {

static const Registered<ScreenAnchor> registered{"ScreenAnchor"};

void ScreenAnchor::describe(Describe<ScreenAnchor>& type) {
  type.base<Component>()
      .field("edge", &ScreenAnchor::_edge)
      .field("offset", &ScreenAnchor::_offset)
      .field("safeArea", &ScreenAnchor::_safeArea)
      .lateOrder(LateOrder::Camera);
}

void ScreenAnchor::place() {
  for (const Camera* camera : Camera::all()) {
    if (!camera->sees(object())) continue;
    const Rect view = camera->view();
    Vec2 half = view.size() / 2.0f;
    if (_safeArea.x > 0) half.x = std::min(half.x, _safeArea.x / 2);
    if (_safeArea.y > 0) half.y = std::min(half.y, _safeArea.y / 2);
    const Vec2 place = view.middle() + half * _edge + _offset;
    object().setWorldPosition(Vec3(place, object().worldPosition().z));
    return;
  }
}

}  // namespace engine
