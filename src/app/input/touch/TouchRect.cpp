#include "app/input/touch/TouchRect.h"

#include "app/input/Control.h"
#include "app/input/touch/TouchInputController.h"
#include "engine/draw/Camera.h"

namespace N_game {
namespace {

TouchInputController* controller() {
  const Control* control = Control::singleton();
  return control && control->TouchEnabled() ? TouchInputController::Singleton() : nullptr;
}

}  // namespace

void TouchRect::describe(engine::Describe<TouchRect>& type) {
  type.required("Id", &TouchRect::_Id)
      .required("size", &TouchRect::_size)
      .field("DebugObject", &TouchRect::_DebugObject);
}
static const engine::Registered<TouchRect> registered{"TouchRect"};

void TouchRect::onCreated() {
  if (_DebugObject) _DebugObject->setActive(false);
  if (TouchInputController* touch = controller()) touch->RegisterTouchRect(*this);
}

void TouchRect::onDestroyed() {
  if (TouchInputController* touch = controller()) touch->DeregisterTouchRect(*this);
}

void TouchRect::SetActive(bool isActive) {
  _active = isActive;
  const TouchInputController* touch = TouchInputController::Singleton();
  if (_DebugObject) _DebugObject->setActive(isActive && touch && touch->ShowDebugImages());
}

bool TouchRect::contains(engine::Vec2 pixels) const {
  for (const engine::Camera* camera : engine::Camera::all()) {
    if (!camera->sees(object())) continue;
    engine::Vec3 place = camera->toWorld(pixels);
    place.z = object().worldPosition().z;
    const engine::Vec2 fromMiddle = glm::abs(engine::Vec2(object().toLocal(place)));
    return fromMiddle.x <= _size.x / 2 && fromMiddle.y <= _size.y / 2;
  }
  return false;
}

}  // namespace N_game
