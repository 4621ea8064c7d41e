#pragma once

#include <bit>
#include <cstring>
#include <typeinfo>

#include "engine/data/ReadValue.h"
#include "engine/data/Type.h"

namespace engine {

template <class T>
const Type& typeOf();
std::string readableName(const std::type_info&);

// Handed to a type's static describe, the one place that says what content may set and call.
template <class T>
class Describe {
 public:
  explicit Describe(Type& type) : _type(type) {}

  template <class Base>
  Describe& base() {
    _type.base = &typeOf<Base>();
    _type.toBase = [](void* object) -> void* {
      return static_cast<Base*>(static_cast<T*>(object));
    };
    _type.frameOrder = _type.base->frameOrder;
    _type.lateOrder = _type.base->lateOrder;
    return *this;
  }

  template <class M, class Owner>
    requires(!std::is_function_v<M>)
  Describe& field(std::string_view name, M Owner::* member) {
    return add(name, member, false);
  }
  // Content must give this one.
  template <class M, class Owner>
    requires(!std::is_function_v<M>)
  Describe& required(std::string_view name, M Owner::* member) {
    return add(name, member, true);
  }

  template <class Result, class Owner, class... Args>
  Describe& method(std::string_view name, Result (Owner::*method)(Args...)) {
    static_assert(sizeof...(Args) <= 1, "content gives at most one argument");
    using Pointer = Result (Owner::*)(Args...);
    static_assert(sizeof(Pointer) <= sizeof(Type::Method::Bytes));
    Type::Method entry{name, {}, nullptr, nullptr};
    std::memcpy(entry.pointer.data(), &method, sizeof(Pointer));
    if constexpr (sizeof...(Args) == 1) entry.argument = &valueKind<std::decay_t<Args>...>();
    entry.call = [](void* target, const Type::Method::Bytes& bytes, const void* argument) {
      Pointer pointer;
      std::memcpy(&pointer, bytes.data(), sizeof(Pointer));
      auto* self = static_cast<T*>(target);
      if constexpr (sizeof...(Args) == 1) {
        (self->*pointer)(*static_cast<const std::decay_t<Args>*>(argument)...);
      } else {
        (self->*pointer)();
      }
    };
    _type.methods.push_back(entry);
    return *this;
  }

  Describe& frameOrder(FrameOrder order) {
    _type.frameOrder = order;
    return *this;
  }
  Describe& lateOrder(LateOrder order) {
    _type.lateOrder = order;
    return *this;
  }

  // Assets that are written in place within one of these have the text of this field in their
  // names.
  Describe& namesWithin(std::string_view field) {
    _type.namesWithin = field;
    return *this;
  }

  // Called when all of a scene, template or asset is read and its references stand. Says what is
  // wrong with `where.fail(...)`.
  template <void (T::*Check)(const Value& where) const>
  Describe& check() {
    _type.checks.push_back(
        [](void* object, const Value& where) { (static_cast<const T*>(object)->*Check)(where); });
    return *this;
  }

 private:
  template <class M, class Owner>
  Describe& add(std::string_view name, M Owner::* member, bool isRequired) {
    static_assert(std::is_base_of_v<Owner, T>);
    // A pointer to a data member is its offset with every compiler that builds this game.
    M T::* own = member;
    static_assert(sizeof(own) == sizeof(std::ptrdiff_t));
    _type.fields.push_back({name, std::bit_cast<std::ptrdiff_t>(own), &valueKind<M>(), isRequired});
    return *this;
  }

  Type& _type;
};

namespace detail {

// Sees which frame hooks a component type has of its own. A hook that is hidden from here is one
// that the type, or a base of it, overrides.
struct Hooks {
  template <class T>
  static void find(Type& type) {
    using Hook = void (Component::*)(float);
    type.hasFrame = !requires { requires std::is_same_v<decltype(&T::onFrame), Hook>; };
    type.hasLateFrame = !requires { requires std::is_same_v<decltype(&T::onLateFrame), Hook>; };
  }
};

template <class T>
Type makeType() {
  Type type;
  type.name = readableName(typeid(T));
  if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
    type.make = []() -> void* { return new T(); };
    type.unmake = [](void* object) { delete static_cast<T*>(object); };
  }
  if constexpr (std::is_base_of_v<Component, T>) {
    type.toComponent = [](void* object) -> Component* { return static_cast<T*>(object); };
    Hooks::template find<T>(type);
  }
  if constexpr (std::is_base_of_v<Component, T> && !std::is_same_v<Component, T>) {
    Describe<T>(type).template base<Component>();  // unless it names another
  }
  if constexpr (requires(Describe<T>& d) { T::describe(d); }) {
    Describe<T> describe(type);
    T::describe(describe);
  }
  return type;
}

}  // namespace detail

template <class T>
const Type& typeOf() {
  static const Type type = detail::makeType<T>();
  return type;
}

// `const engine::Registered<BallLauncher> registered{"BallLauncher"};` in the type's .cpp makes it
// known to content by that name.
template <class T>
struct Registered : Registration {
  explicit Registered(std::string_view name) : Registration(name, &typeOf<T>) {}
};

// Files are compiled together, and a file may make several types known: each `registered` gets a
// name of its own.
#define registered ENGINE_NUMBERED(registered, __COUNTER__)
#define ENGINE_NUMBERED(name, number) ENGINE_JOINED(name, number)
#define ENGINE_JOINED(name, number) name##number

}  // namespace engine
