#include "engine/objects/SceneObject.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/objects/Engine.h"

namespace engine {
namespace {

const Registered<SceneObject> registered{"SceneObject"};

// Layers are few, and each has a bit that cameras choose by.
std::vector<std::string>& layerNames() {
  static std::vector<std::string> names{"default"};
  return names;
}

int layerNumber(std::string_view name) {
  std::vector<std::string>& names = layerNames();
  const auto found = std::find(names.begin(), names.end(), name);
  if (found != names.end()) return static_cast<int>(found - names.begin());
  if (names.size() == 64) throw std::length_error("there are more than 64 layers");
  names.emplace_back(name);
  return static_cast<int>(names.size()) - 1;
}

}  // namespace

void SceneObject::describe(Describe<SceneObject>& type) {
  type.field("position", &SceneObject::_position)
      .field("scale", &SceneObject::_scale)
      .field("active", &SceneObject::_isActive)
      .method("setActive", &SceneObject::setActive)
      .method("destroy", &SceneObject::destroy);
}

SceneObject::~SceneObject() = default;

SceneObject& SceneObject::make(std::string name, SceneObject* parent) {
  return current().place(std::unique_ptr<SceneObject>(new SceneObject(std::move(name))), parent);
}

const std::string& SceneObject::layer() const { return layerNames()[_layer]; }
void SceneObject::setLayer(std::string_view layer) { _layer = layerNumber(layer); }
std::uint64_t SceneObject::layerBitOf(std::string_view layer) {
  return std::uint64_t{1} << layerNumber(layer);
}

void SceneObject::setLayerOfAll(std::string_view layer) {
  setLayer(layer);
  for (const auto& child : _children) child->setLayerOfAll(layer);
}

void SceneObject::setActive(bool isActive) {
  if (_isActive == isActive) return;
  _isActive = isActive;
  if (!_isInScene || _isDestroyed) return;
  if (isActive) {
    if (isActiveInScene()) current().wake(*this);
  } else {
    current().sleep(*this);
  }
}

bool SceneObject::isActiveInScene() const {
  for (const SceneObject* object = this; object; object = object->_parent) {
    if (!object->_isActive) return false;
  }
  return _isInScene;
}

void SceneObject::setPosition(const Vec3& position) {
  if (position == _position) return;
  _position = position;
  moved();
}

void SceneObject::setRotation(const Quat& rotation) {
  if (rotation == _rotation) return;
  _rotation = rotation;
  moved();
}

void SceneObject::setScale(const Vec3& scale) {
  if (scale == _scale) return;
  _scale = scale;
  moved();
}

// A child's matrix is only known while its parent's is, so the walk can stop at an unknown one.
void SceneObject::moved() {
  if (!_isWorldKnown) return;
  _isWorldKnown = false;
  for (const auto& child : _children) child->moved();
}

const Mat4& SceneObject::worldMatrix() const {
  if (_isWorldKnown) return _world;
  Mat4 own = glm::mat4_cast(_rotation);
  own[0] *= _scale.x;
  own[1] *= _scale.y;
  own[2] *= _scale.z;
  own[3] = Vec4(_position, 1);
  _world = _parent ? _parent->worldMatrix() * own : own;
  _isWorldKnown = true;
  return _world;
}

Vec3 SceneObject::worldPosition() const { return Vec3(worldMatrix()[3]); }

Quat SceneObject::worldRotation() const {
  return _parent ? _parent->worldRotation() * _rotation : _rotation;
}

void SceneObject::setWorldPosition(const Vec3& position) {
  setPosition(_parent ? _parent->toLocal(position) : position);
}

void SceneObject::setWorldRotation(const Quat& rotation) {
  setRotation(_parent ? glm::inverse(_parent->worldRotation()) * rotation : rotation);
}

Vec3 SceneObject::toWorld(const Vec3& local) const { return Vec3(worldMatrix() * Vec4(local, 1)); }
Vec3 SceneObject::toLocal(const Vec3& world) const {
  return Vec3(glm::inverse(worldMatrix()) * Vec4(world, 1));
}

void SceneObject::setParent(SceneObject* parent, bool keepsWorldPose) {
  if (parent == _parent || _isDestroyed) return;
  if (parent && (parent->_isDestroyed || parent->isUnder(*this))) return;
  const Vec3 position = worldPosition();
  const Quat rotation = worldRotation();

  auto& from = current().listOf(*this);
  const auto place =
      std::find_if(from.begin(), from.end(), [&](auto& o) { return o.get() == this; });
  std::unique_ptr<SceneObject> self = std::move(*place);
  from.erase(place);
  _parent = nullptr;
  _isWorldKnown = true;
  moved();
  if (keepsWorldPose) {
    _position = parent ? parent->toLocal(position) : position;
    _rotation = parent ? glm::inverse(parent->worldRotation()) * rotation : rotation;
  }
  current().place(std::move(self), parent);
}

std::vector<SceneObject*> SceneObject::children() const {
  std::vector<SceneObject*> found;
  for (const auto& child : _children) {
    if (!child->_isDying) found.push_back(child.get());
  }
  return found;
}

std::size_t SceneObject::siblingIndex() const {
  std::size_t index = 0;
  for (const auto& sibling : current().listOf(const_cast<SceneObject&>(*this))) {
    if (sibling.get() == this) break;
    if (!sibling->_isDying) ++index;
  }
  return index;
}

void SceneObject::setSiblingIndex(std::size_t index) {
  auto& siblings = current().listOf(*this);
  const auto from =
      std::find_if(siblings.begin(), siblings.end(), [&](auto& o) { return o.get() == this; });
  std::unique_ptr<SceneObject> self = std::move(*from);
  siblings.erase(from);
  auto to = siblings.begin();
  for (std::size_t passed = 0; to != siblings.end(); ++to) {
    if ((*to)->_isDying) continue;
    if (passed++ == index) break;
  }
  siblings.insert(to, std::move(self));
}

bool SceneObject::isUnder(const SceneObject& ancestor) const {
  for (const SceneObject* object = this; object; object = object->_parent) {
    if (object == &ancestor) return true;
  }
  return false;
}

// Takes the last sibling first, and each one's children before the sibling ahead of it.
SceneObject* SceneObject::search(std::string_view name, bool isPartial) {
  if (isPartial ? _name.find(name) != std::string::npos : _name == name) return this;
  for (auto child = _children.rbegin(); child != _children.rend(); ++child) {
    if ((*child)->_isDying) continue;
    if (SceneObject* found = (*child)->search(name, isPartial)) return found;
  }
  return nullptr;
}

SceneObject* SceneObject::findChild(std::string_view name) { return search(name, false); }
SceneObject* SceneObject::findChildLike(std::string_view part) { return search(part, true); }

SceneObject* SceneObject::findPath(std::string_view path) {
  SceneObject* object = this;
  while (object && !path.empty()) {
    const std::string_view step = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    if (step == "." || step.empty()) continue;
    if (step == "..") {
      object = object->_parent;
      continue;
    }
    const auto child =
        std::find_if(object->_children.begin(), object->_children.end(),
                     [&](const auto& c) { return !c->_isDying && c->_name == step; });
    object = child == object->_children.end() ? nullptr : child->get();
  }
  return object;
}

Component& SceneObject::add(const Type& type) {
  void* whole = type.make();
  Component* component = type.toComponent(whole);
  component->_object = this;
  component->_type = &type;
  component->_whole = whole;
  _components.emplace_back(component);
  if (_isInScene && !_isDestroyed) {
    Engine& engine = current();
    component->_number = ++engine._componentsMade;
    if (isActiveInScene()) {
      engine.create(*component);
      engine.updateRunning(*component);
    }
  }
  return *component;
}

void SceneObject::destroy(float delay) {
  if (_isDying) return;
  _isDying = true;
  current()._ends.push_back({this, nullptr, current()._time + delay});
}

void SceneObject::destroyNow() { current().destroy(*this); }

void SceneObject::keepAcrossScenes() {
  setParent(nullptr);
  auto& from = current().listOf(*this);
  auto& surviving = current()._surviving.roots;
  if (&from == &surviving) return;
  const auto place =
      std::find_if(from.begin(), from.end(), [&](auto& o) { return o.get() == this; });
  std::unique_ptr<SceneObject> self = std::move(*place);
  from.erase(place);
  surviving.push_back(std::move(self));
}

}  // namespace engine
