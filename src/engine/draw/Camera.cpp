/*
 * Turns a scene object's position and rotation into a flat view and converts between world and
 * window pixels. Each camera enters a common list when it is made and leaves it when destroyed;
 * all() picks the running ones from it in drawing order, and main() and showing() take the first
 * that suits. The conversions all rest on size() and aspect(), so they follow the window, `fit`
 * and the zoom at once.
 */
#include "engine/draw/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/objects/Engine.h"
#include "engine/system/Display.h"

namespace engine {
namespace {

const Registered<Camera> registered{"Camera"};

std::vector<Camera*>& made() {
  static std::vector<Camera*> cameras;
  return cameras;
}

}  // namespace

void Camera::describe(Describe<Camera>& type) {
  type.base<Component>()
      .field("size", &Camera::_size)
      .field("fit", &Camera::_fit)
      .field("layers", &Camera::_layers)
      .field("background", &Camera::_background)
      .field("order", &Camera::_order)
      .field("isMain", &Camera::_isMain)
      .method("setSize", &Camera::setSize);
}

Camera::Camera() { made().push_back(this); }
Camera::~Camera() { std::erase(made(), this); }

std::vector<Camera*> Camera::all() {
  std::vector<Camera*> running;
  for (Camera* camera : made()) {
    if (!camera->isRunning()) continue;
    // Behind those of equal order, so that these keep the order in which they were made.
    running.insert(std::ranges::upper_bound(running, camera->_order, {}, &Camera::_order), camera);
  }
  return running;
}

Camera* Camera::main() {
  for (Camera* camera : all()) {
    if (camera->_isMain) return camera;
  }
  return nullptr;
}

Camera* Camera::showing(const SceneObject& object) {
  for (Camera* camera : all()) {
    if (camera->sees(object)) return camera;
  }
  return nullptr;
}

// At least 1 each way, so that aspect() and toWorld() never divide by zero.
glm::ivec2 Camera::pixels() const { return glm::max(services().display.pixels(), 1); }

float Camera::aspect() const {
  const Vec2 shape(pixels());
  return shape.x / shape.y;
}

// A `fit` of 160x90 in a 4:3 window needs 80 / (4 / 3) = 60, which beats a size of 45; a zoom of 2
// then leaves 30.
float Camera::size() const { return std::max({_size, _fit.y / 2, _fit.x / 2 / aspect()}) / _zoom; }

Rect Camera::view() const {
  const Vec2 middle(object().worldPosition());
  const Vec2 half(size() * aspect(), size());
  return {middle - half, middle + half};
}

Mat4 Camera::projection() const {
  const Mat4 turn = glm::mat4_cast(glm::inverse(object().worldRotation()));
  const Vec3 scale(1 / (size() * aspect()), 1 / size(), 0);
  // Applied from right to left: move the camera to the origin, undo its rotation, then scale. The
  // scale of 0 flattens depth, so no point is cut off for being too near or too far.
  return glm::translate(glm::scale(Mat4(1), scale) * turn, -object().worldPosition());
}

Vec3 Camera::toWorld(Vec2 pixels) const {
  // From 0 to the window's size becomes -1 to 1: in 800x600, pixel (800, 300) is (1, 0).
  const Vec2 share = pixels / Vec2(this->pixels()) * 2.0f - 1.0f;
  const Vec3 fromMiddle = object().worldRotation() * Vec3(share * Vec2(aspect(), 1) * size(), 0);
  return Vec3(Vec2(object().worldPosition() + fromMiddle), 0);
}

Vec2 Camera::toPixels(const Vec3& world) const {
  return (Vec2(projection() * Vec4(world, 1)) + 1.0f) * 0.5f * Vec2(pixels());
}

void Camera::onCreated() {
  // Until this has run no bit is set and sees() is false for every object.
  for (const std::string& layer : _layers) _layerBits |= SceneObject::layerBitOf(layer);
}

}  // namespace engine
