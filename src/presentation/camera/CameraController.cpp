#include "presentation/camera/CameraController.h"

#include "app/events/E_GameEvent.h"
#include "engine/draw/Camera.h"
#include "heroes/HeroEvents.h"

namespace N_game {
namespace {

using engine::Vec2;
using engine::Vec3;

const engine::Registered<CameraController> registered{"CameraController"};

// How much of the way that is left the camera makes in this time.
float share(float speed, float time) { return std::clamp(speed * time, 0.0f, 1.0f); }

}  // namespace

void CameraController::describe(engine::Describe<CameraController>& type) {
  type.base<engine::Component>()
      .field("defaultBehavior", &CameraController::_defaultBehavior)
      .field("activeBehavior", &CameraController::_activeBehavior)
      .field("debugZoom", &CameraController::_debugZoom)
      .method("addDebugZoomModifier", &CameraController::addDebugZoomModifier)
      .method("removeDebugZoomModifier", &CameraController::removeDebugZoomModifier)
      .lateOrder(engine::LateOrder::Camera);
}

void CameraController::addZoomModifier(const std::string& id, const ZoomInfo& zoomInfo) {
  if (_singleton) _singleton->_defaultBehavior.addZoomModifier(id, zoomInfo);
}

void CameraController::removeZoomModifier(const std::string& id) {
  if (_singleton) _singleton->_defaultBehavior.removeZoomModifier(id);
}

void CameraController::addDebugZoomModifier() {
  addZoomModifier(DEBUG_ID, ZoomInfo::CreateHeroZoom(_debugZoom));
}

Vec3 CameraController::ScreenToWorldPoint(Vec2 screenPosition) {
  if (!_singleton) return Vec3(0);
  const engine::Camera& camera = *_singleton->_camera;
  return camera.toWorld(screenPosition * Vec2(camera.pixels()));
}

bool CameraController::isCameraAtDefaultZoom(float fudgeFactor) {
  if (!_singleton) return true;
  const float size = _singleton->_camera->size();
  return std::abs(size - size * _singleton->_currentZoom) < fudgeFactor;
}

float CameraController::zoomOfWholeWidth() {
  if (!_singleton) return 1;
  const engine::Camera& camera = *_singleton->_camera;
  return camera.view().size().x * _singleton->_currentZoom / camera.fit().x;
}

void CameraController::onCreated() {
  _singleton = this;
  _camera = object().get<engine::Camera>();
  _home = object().worldPosition();
  _currentFocalPosition = _home;
  _events.join<&CameraController::onHeroCreated>(E_GameEvent::EGE_HeroCreated, this);
}

void CameraController::onHeroCreated(const HeroCreatedData& created) {
  _defaultBehavior.setHeroTransform(created.heroGameObject.get());
}

void CameraController::onLateFrame(float time) {
  DynamicCameraBehavior& behavior = _activeBehavior ? *_activeBehavior : _defaultBehavior;
  const DynamicCameraBehavior::Wish& wish = behavior.process();
  _currentZoom += (wish.zoom - _currentZoom) * share(wish.zoomSpeed, time);
  const Vec2 target = keepInside(wish.focalPosition);
  _currentFocalPosition += (target - _currentFocalPosition) * share(wish.trackingSpeed, time);
  _camera->setZoom(_currentZoom);
  object().setWorldPosition(Vec3(keepInside(_currentFocalPosition), _home.z));
}

Vec2 CameraController::keepInside(Vec2 focus) const {
  const Vec2 room = _camera->fit() / 2.0f * std::max(0.0f, 1 - 1 / _currentZoom);
  return glm::clamp(focus, Vec2(_home) - room, Vec2(_home) + room);
}

}  // namespace N_game
