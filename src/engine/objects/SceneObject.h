#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"

namespace engine {

class Template;

// The component as a T, or none if it isn't one. A dynamic_cast is slow and gives the same answer
// for all components of a type, so the answer is kept.
template <class T>
T* partAs(Component& component) {
  struct Way {
    enum { Unknown, Nowhere, Known } state = Unknown;
    std::ptrdiff_t offset = 0;
  };
  static std::vector<Way> ways;  // by the type's number
  const std::size_t number = component.type().number;
  if (number >= ways.size()) ways.resize(number + 1);
  Way& way = ways[number];
  auto* start = reinterpret_cast<std::byte*>(&component);
  if (way.state == Way::Unknown) {
    auto* part = dynamic_cast<T*>(&component);
    way.state = part ? Way::Known : Way::Nowhere;
    if (part) way.offset = reinterpret_cast<std::byte*>(part) - start;
  }
  return way.state == Way::Known ? reinterpret_cast<T*>(start + way.offset) : nullptr;
}

// A thing in a scene: a name, a place among parents and children, a pose, and components.
//
// An object that is to be destroyed is passed over by every search, list and walk at once, though
// it keeps its parent, pose and state until it goes.
class SceneObject final : public Living {
 public:
  static void describe(Describe<SceneObject>&);
  ~SceneObject();

  // Made under a parent, or on its own in the active scene. Use Engine's or these, never `new`.
  static SceneObject& make(std::string name, SceneObject* parent = nullptr);

  const std::string& name() const { return _name; }
  void setName(std::string name) { _name = std::move(name); }
  const std::string& tag() const { return _tag; }
  const std::string& layer() const;
  std::uint64_t layerBit() const { return std::uint64_t{1} << _layer; }
  void setLayer(std::string_view layer);
  void setLayerOfAll(std::string_view layer);  // its whole subtree
  static std::uint64_t layerBitOf(std::string_view layer);

  // Being active
  void setActive(bool isActive);
  bool isActive() const { return _isActive; }  // its own switch
  bool isActiveInScene() const;                // and that of all its parents

  // Pose. A parent's scale and rotation carry over.
  const Vec3& position() const { return _position; }
  const Quat& rotation() const { return _rotation; }
  const Vec3& scale() const { return _scale; }
  void setPosition(const Vec3& position);
  void setRotation(const Quat& rotation);
  void setScale(const Vec3& scale);
  void setAngle(float degrees) { setRotation(turned(degrees)); }
  float angle() const { return degreesOf(_rotation); }

  Vec3 worldPosition() const;
  Quat worldRotation() const;
  const Mat4& worldMatrix() const;
  void setWorldPosition(const Vec3& position);
  void setWorldRotation(const Quat& rotation);
  Vec3 toWorld(const Vec3& local) const;
  Vec3 toLocal(const Vec3& world) const;

  // Family
  SceneObject* parent() const { return _parent; }
  void setParent(SceneObject* parent, bool keepsWorldPose = true);  // none: the active scene
  std::vector<SceneObject*> children() const;  // a copy, safe to walk while it changes
  std::size_t siblingIndex() const;
  void setSiblingIndex(std::size_t index);
  bool isUnder(const SceneObject& ancestor) const;  // or the same

  // By exact or partial name, itself included, inactive ones too, the last sibling first.
  SceneObject* findChild(std::string_view name);
  SceneObject* findChildLike(std::string_view part);
  SceneObject* findPath(std::string_view path);

  // Components. `T` may be any class or interface that one of them is.
  template <class T>
  T& add();
  Component& add(const Type& type);
  const std::vector<std::unique_ptr<Component>>& components() const { return _components; }

  template <class T>
  T* get() const {
    for (const auto& component : _components) {
      if (component->_state.isDying) continue;
      if (auto* match = partAs<T>(*component)) return match;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> getAll() const;
  // On it and in its children, depth first.
  template <class T>
  T* getInChildren(bool withInactive = false) const;
  template <class T>
  std::vector<T*> getAllInChildren(bool withInactive = false) const;
  // On it or the nearest of its parents.
  template <class T>
  T* getInParents() const;

  void destroy(float delay = 0);  // at the end of the frame, or after so many seconds
  void destroyNow();              // safe inside its own callbacks
  bool isDying() const { return _isDying; }

  void keepAcrossScenes();  // it and its children survive every scene load

 private:
  friend class Engine;
  friend class SceneReader;
  friend class Template;
  friend class Component;

  explicit SceneObject(std::string name) : _name(std::move(name)) {}

  template <class T>
  void gatherInChildren(bool withInactive, std::vector<T*>& found) const;

  void moved();
  SceneObject* search(std::string_view name, bool isPartial);

  std::string _name;
  std::string _tag;
  int _layer = 0;

  Vec3 _position{0};
  Quat _rotation = noRotation;
  Vec3 _scale{1};
  mutable Mat4 _world{1};
  mutable bool _isWorldKnown = false;

  SceneObject* _parent = nullptr;
  std::vector<std::unique_ptr<SceneObject>> _children;
  std::vector<std::unique_ptr<Component>> _components;

  bool _isActive = true;
  bool _isInScene = false;  // false while it is being built, and in a template
  bool _isDying = false;
  bool _isDestroyed = false;
};

template <class T>
T& SceneObject::add() {
  return static_cast<T&>(add(typeOf<T>()));
}

template <class T>
std::vector<T*> SceneObject::getAll() const {
  std::vector<T*> found;
  for (const auto& component : _components) {
    if (component->_state.isDying) continue;
    if (auto* match = partAs<T>(*component)) found.push_back(match);
  }
  return found;
}

template <class T>
T* SceneObject::getInChildren(bool withInactive) const {
  if (!withInactive && !_isActive) return nullptr;
  if (T* own = get<T>()) return own;
  for (const auto& child : _children) {
    if (child->_isDying) continue;
    if (T* match = child->getInChildren<T>(withInactive)) return match;
  }
  return nullptr;
}

template <class T>
std::vector<T*> SceneObject::getAllInChildren(bool withInactive) const {
  std::vector<T*> found;
  gatherInChildren(withInactive, found);
  return found;
}

template <class T>
void SceneObject::gatherInChildren(bool withInactive, std::vector<T*>& found) const {
  if (!withInactive && !_isActive) return;
  for (const auto& component : _components) {
    if (component->_state.isDying) continue;
    if (auto* match = partAs<T>(*component)) found.push_back(match);
  }
  for (const auto& child : _children) {
    if (!child->_isDying) child->gatherInChildren(withInactive, found);
  }
}

template <class T>
T* SceneObject::getInParents() const {
  for (const SceneObject* object = this; object; object = object->_parent) {
    if (T* match = object->get<T>()) return match;
  }
  return nullptr;
}

template <class T>
T* componentOf(SceneObject& object, const Value& where) {
  T* component = object.get<T>();
  if (!component) where.fail("\"" + object.name() + "\" has no " + readableName(typeid(T)));
  return component;
}

}  // namespace engine
