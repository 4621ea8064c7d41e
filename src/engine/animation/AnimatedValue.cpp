#include "engine/animation/AnimatedValue.h"

namespace engine {
namespace {

using Kind = AnimatedValue::Kind;

struct OwnProperty {
  std::string_view name;
  Kind kind;
  int axis;
};
constexpr OwnProperty ownProperties[] = {
    {"position.x", Kind::Position, 0}, {"position.y", Kind::Position, 1},
    {"position.z", Kind::Position, 2}, {"scale", Kind::Scale, 0},
    {"scale.x", Kind::Scale, 0},       {"scale.y", Kind::Scale, 1},
    {"scale.z", Kind::Scale, 2},       {"angle", Kind::Angle, 0},
    {"active", Kind::Active, 0}};

// The letters that name the numbers of a field; empty when it is a single one.
std::string_view partsOf(ValueKind::Animated kind) {
  switch (kind) {
    case ValueKind::Animated::Vec2:
      return "xy";
    case ValueKind::Animated::Vec3:
      return "xyz";
    case ValueKind::Animated::Color:
      return "rgba";
    default:
      return "";
  }
}

std::string_view takeStep(std::string_view& path) {
  const std::string_view step = path.substr(0, path.find('.'));
  path.remove_prefix(std::min(path.size(), step.size() + 1));
  return step;
}

}  // namespace

float AnimatedValue::get() const {
  switch (_kind) {
    case Kind::Position:
      return object().position()[_axis];
    case Kind::Scale:
      return object().scale()[_axis];
    case Kind::Angle:
      return object().angle();
    case Kind::Active:
      return object().isActive();
    case Kind::Enabled:
      return static_cast<const Component*>(_place)->isEnabled();
    case Kind::Float:
      return *static_cast<const float*>(_place);
    case Kind::Int:
      return static_cast<float>(*static_cast<const int*>(_place));
    case Kind::Bool:
      return *static_cast<const bool*>(_place);
  }
  return 0;
}

void AnimatedValue::set(float value) const {
  const auto changed = [&](Vec3 vector) {
    vector[_axis] = value;
    return vector;
  };
  switch (_kind) {
    case Kind::Position:
      return object().setPosition(changed(object().position()));
    case Kind::Scale:
      return object().setScale(changed(object().scale()));
    case Kind::Angle:
      return object().setAngle(value);
    case Kind::Active:
      return object().setActive(value >= 0.5f);
    case Kind::Enabled:
      return static_cast<Component*>(_place)->setEnabled(value >= 0.5f);
    case Kind::Float:
      *static_cast<float*>(_place) = value;
      return;
    case Kind::Int:
      *static_cast<int*>(_place) = static_cast<int>(std::floor(value));
      return;
    case Kind::Bool:
      *static_cast<bool*>(_place) = value >= 0.5f;
      return;
  }
}

void AnimatedProperty::read(const Value& from, Reader&) {
  _name = from.asText();
  for (const OwnProperty& own : ownProperties) {
    if (own.name != _name) continue;
    _kind = own.kind;
    _axis = own.axis;
    _isBothWays = _name == "scale";
    return;
  }
  std::string_view rest = _name;
  const std::string_view type = takeStep(rest);
  const std::string_view field = takeStep(rest);
  if (field.empty()) from.fail("nothing that moves is called \"" + _name + "\"");
  _type = &Type::named(type, from);
  if (!_type->toComponent) from.fail(_type->name + " is no component");
  readField(from, field, rest);
}

void AnimatedProperty::readField(const Value& from, std::string_view field, std::string_view part) {
  using Animated = ValueKind::Animated;
  _found = _type->findField(field);
  if (!_found.field) from.fail(_type->name + " has no field \"" + std::string(field) + "\"");
  const Animated animated = _found.field->kind->animated;
  if (animated == Animated::Never) from.fail("\"" + _name + "\" cannot be animated");

  const std::string_view parts = partsOf(animated);
  const std::size_t axis = parts.empty() ? 0 : parts.find(part);
  if (parts.empty() != part.empty() || part.size() > 1 || axis == parts.npos) {
    from.fail(parts.empty() ? std::string(field) + " has no parts"
                            : "expected a part of it, one of " + std::string(parts));
  }
  _axis = static_cast<int>(axis);
  _kind = animated == Animated::Bool  ? Kind::Bool
          : animated == Animated::Int ? Kind::Int
                                      : Kind::Float;
  if (_found.owner == &typeOf<Component>() && field == "enabled") _kind = Kind::Enabled;
}

std::vector<AnimatedValue> AnimatedProperty::on(SceneObject& object) const {
  if (!_type) {
    std::vector<AnimatedValue> values{{_kind, _axis, object, &object}};
    if (_isBothWays) values.emplace_back(_kind, 1, object, &object);
    return values;
  }
  for (const auto& component : object.components()) {
    if (!component->type().isA(*_type) || !component->lifeKey().isAlive()) continue;
    if (_kind == Kind::Enabled) return {{_kind, 0, *component, component.get()}};
    auto* owner = static_cast<std::byte*>(component->type().as(*_found.owner, component->whole()));
    return {{_kind, 0, *component, owner + _found.field->offset + _axis * sizeof(float)}};
  }
  return {};
}

}  // namespace engine
