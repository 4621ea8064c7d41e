#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Value.h"

namespace engine {

class Component;
class Reader;
struct ToldKind;

// The places in a frame, in order. Components without one of their own belong to Others.
enum class FrameOrder {
  RawInput,
  Touch,
  Actions,
  Pointer,
  Application,
  Physics,
  Bodies,
  Board,
  Others,
  Routines,  // the engine's own: routines and delayed calls
  Animation,
  Count
};

// The places after all frame updates.
enum class LateOrder { Launcher, Preview, Others, CameraSizes, Camera, HitStop, Shake, Count };

// How values of one C++ type are read from content, and what an animation may do with them.
struct ValueKind {
  enum class Animated { Never, Bool, Int, Float, Vec2, Vec3, Color };

  void (*read)(const Value&, void* out, Reader&);
  std::shared_ptr<void> (*make)();
  Animated animated;
  ToldKind (*kind)();                // for people who write content
  std::string (*tell)(const void*);  // a value of it, likewise
};

// What a type takes from content and what content may call. Made once, by the type's describe.
class Type {
 public:
  struct Field {
    std::string_view name;
    std::ptrdiff_t offset;
    const ValueKind* kind;
    bool isRequired;
  };

  struct Method {
    using Bytes = std::array<std::byte, 16>;  // a pointer to a member function

    std::string_view name;
    Bytes pointer;
    const ValueKind* argument;  // none when it takes none
    void (*call)(void* target, const Bytes& method, const void* argument);
  };

  std::string name;
  std::size_t number = ++count;
  const Type* base = nullptr;
  void* (*toBase)(void*) = nullptr;
  std::vector<Field> fields;
  std::vector<Method> methods;
  std::vector<void (*)(void* object, const Value& where)> checks;

  std::string_view namesWithin;  // see Describe::namesWithin

  void* (*make)() = nullptr;  // none for an abstract type
  void (*unmake)(void*) = nullptr;
  Component* (*toComponent)(void*) = nullptr;
  FrameOrder frameOrder = FrameOrder::Others;
  LateOrder lateOrder = LateOrder::Others;
  bool hasFrame = false;
  bool hasLateFrame = false;

  bool isA(const Type& other) const;

  // `object` as the base that `ancestor` describes.
  void* as(const Type& ancestor, void* object) const;

  struct Found {
    const Type* owner = nullptr;  // the type, or the base of it, that describes the member
    const Field* field = nullptr;
    const Method* method = nullptr;
  };
  Found findField(std::string_view name) const;
  Found findMethod(std::string_view name) const;

  // Reads every key into the field of that name; a key without a field is an error. `change` is
  // for an object that has been read before, and needs no required field again.
  void read(const Value& from, void* object, Reader& reader) const;
  void change(const Value& from, void* object, Reader& reader) const;

  // The type registered under that name; fails with the place when there is none.
  static const Type& named(std::string_view name, const Value& where);
  static const Type* find(std::string_view name);

  // The one of a family that { "Class": { ... } } names, and that can be made.
  static const Type& chosen(const Value& from, const Type& family);

 private:
  static inline std::size_t count = 0;
};

// Base of Registered, so that the list of all types needs no allocation before main.
class Registration {
 public:
  Registration(std::string_view name, const Type& (*type)());

  static const Registration* first();
  const Registration* next() const { return _next; }
  std::string_view name() const { return _name; }
  const Type& type() const { return _type(); }

 private:
  std::string_view _name;
  const Type& (*_type)();
  const Registration* _next;
};

}  // namespace engine
