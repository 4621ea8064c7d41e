#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {

// One number of a scene object that clips move. Colours, positions and the like are several.
class AnimatedValue {
 public:
  enum class Kind : std::uint8_t { Position, Scale, Angle, Active, Enabled, Float, Int, Bool };

  AnimatedValue() = default;
  AnimatedValue(Kind kind, int axis, const Living& owner, void* place)
      : _place(place),
        _owner(owner.lifeKey()),
        _kind(kind),
        _axis(static_cast<std::uint8_t>(axis)) {}

  explicit operator bool() const { return _owner.isAlive(); }
  bool isSwitch() const {
    return _kind == Kind::Active || _kind == Kind::Enabled || _kind == Kind::Bool;
  }
  bool blends() const { return !isSwitch() && _kind != Kind::Int; }
  bool isScale() const { return _kind == Kind::Scale; }
  friend bool operator==(const AnimatedValue&, const AnimatedValue&) = default;

  float get() const;
  void set(float value) const;

 private:
  SceneObject& object() const { return *static_cast<SceneObject*>(_place); }

  void* _place = nullptr;  // a SceneObject, a Component or a field of one
  LifeKey _owner;
  Kind _kind = Kind::Float;
  std::uint8_t _axis = 0;
};

// Names what a track moves:
//   position.x .y .z   angle   scale (both ways)   scale.x .y .z   active
//   Class.field        Class.color.a   Class.enabled
class AnimatedProperty {
 public:
  void read(const Value&, Reader&);

  std::vector<AnimatedValue> on(SceneObject& object) const;  // empty without that component
  const std::string& name() const { return _name; }

 private:
  void readField(const Value& from, std::string_view field, std::string_view part);

  std::string _name;
  AnimatedValue::Kind _kind = AnimatedValue::Kind::Float;
  int _axis = 0;
  bool _isBothWays = false;
  const Type* _type = nullptr;  // of the component; none for the object's own
  Type::Found _found;
};

}  // namespace engine
