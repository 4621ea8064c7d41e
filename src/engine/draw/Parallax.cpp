/*
 * Each late frame the position is set anew from the starting place and the camera's world x and y
 * times the depth, so no error adds up.
 */
#include "engine/draw/Parallax.h"

#include "engine/draw/Camera.h"

namespace engine {

static const Registered<Parallax> registered{"Parallax"};

void Parallax::describe(Describe<Parallax>& type) {
  type.base<Component>().field("depth", &Parallax::_depth).lateOrder(LateOrder::Shake);
}

void Parallax::onLateFrame(float) {
  const Camera* camera = Camera::main();
  if (!camera) return;
  const Vec2 way(camera->object().worldPosition());
  object().setPosition(_home + Vec3(way * _depth, 0));
}

}  // namespace engine
