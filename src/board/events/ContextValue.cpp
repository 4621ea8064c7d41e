#include "board/events/ContextValue.h"

#include "board/BoardActor.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

template <class T>
constexpr bool isReference = requires(const T& value) { value->lifeKey(); };

std::string nameOf(const engine::SceneObject& object) { return object.name(); }
std::string nameOf(const engine::Component& component) { return component.object().name(); }

std::string textOfOne(std::monostate) { return ""; }
std::string textOfOne(bool value) { return value ? "true" : "false"; }
std::string textOfOne(const std::string& value) { return value; }
std::string textOfOne(E_DamageType value) { return engine::enumName(value); }
std::string textOfOne(const engine::Asset* value) { return value ? value->name() : ""; }
std::string textOfOne(const engine::Vec2& value) {
  return "(" + std::to_string(value.x) + ", " + std::to_string(value.y) + ")";
}
std::string textOfOne(const engine::Vec3& value) { return textOfOne(engine::Vec2(value)); }
template <class T>
std::string textOfOne(const T& value) {
  if constexpr (isReference<T>) {
    return value ? nameOf(*value) : "";
  } else {
    return std::to_string(value);
  }
}

}  // namespace

bool isNothing(const ContextValue& value) {
  return std::visit(
      []<class T>(const T& held) {
        if constexpr (isReference<T>) return !held;
        return std::is_same_v<T, std::monostate>;
      },
      value);
}

engine::Living* livingOf(const ContextValue& value) {
  return std::visit(
      []<class T>(const T& held) -> engine::Living* {
        if constexpr (isReference<T>) return held.get();
        return nullptr;
      },
      value);
}

std::string textOf(const ContextValue& value) {
  return std::visit([](const auto& held) { return textOfOne(held); }, value);
}

}  // namespace N_game
