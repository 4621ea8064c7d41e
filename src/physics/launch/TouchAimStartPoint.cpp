#include "physics/launch/TouchAimStartPoint.h"

#include "engine/draw/Camera.h"

static const engine::Registered<TouchAimStartPoint> registered{"TouchAimStartPoint"};

void TouchAimStartPoint::describe(engine::Describe<TouchAimStartPoint>& type) {
  type.base<engine::Component>();
}

void TouchAimStartPoint::onStart() {
  if (_singleton) return object().destroyNow();
  _singleton = this;
  Hide();
}

bool TouchAimStartPoint::isVisible() const { return object().isActiveInScene(); }

void TouchAimStartPoint::ShowAt(engine::Vec2 screenPosition) {
  for (const engine::Camera* camera : engine::Camera::all()) {
    if (!camera->sees(object())) continue;
    object().setWorldPosition(camera->toWorld(screenPosition * engine::Vec2(camera->pixels())));
    break;
  }
  object().setActive(true);
}

void TouchAimStartPoint::Hide() { object().setActive(false); }
