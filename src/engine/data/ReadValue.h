#pragma once

#include <array>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Curve.h"
#include "engine/data/Enum.h"
#include "engine/data/Math.h"
#include "engine/data/Reader.h"
#include "engine/data/TellValue.h"
#include "engine/data/Type.h"
#include "engine/objects/Life.h"

// How each C++ type is read from a content value. Types of the game need nothing here: a record
// has a describe, an enumeration is an ENGINE_ENUM, anything else may have a
// `void read(const Value&, Reader&)` of its own.
namespace engine {

template <class T>
const Type& typeOf();
template <class T>
class Describe;
template <class T>
T* componentOf(SceneObject& object, const Value& where);  // in SceneObject.h

void readValue(const Value&, bool&, Reader&);
void readValue(const Value&, float&, Reader&);
void readValue(const Value&, double&, Reader&);
void readValue(const Value&, std::string&, Reader&);
void readValue(const Value&, Vec2&, Reader&);
void readValue(const Value&, Vec3&, Reader&);
void readValue(const Value&, Color&, Reader&);
void readValue(const Value&, KeyedCurve&, Reader&);

// A whole number between the two, or an error.
std::int64_t readWhole(const Value&, double least, double most);
constexpr double largestWhole =
    9'007'199'254'740'992;  // content's numbers are doubles, exact only up to here

template <class M>
  requires std::is_integral_v<M>
void readValue(const Value& from, M& out, Reader&) {
  using Limits = std::numeric_limits<M>;
  out = static_cast<M>(
      readWhole(from, std::max<double>(-largestWhole, static_cast<double>(Limits::min())),
                std::min<double>(largestWhole, static_cast<double>(Limits::max()))));
}

std::int64_t readEnum(const Value&, const EnumMembers&);
template <NamedEnum M>
void readValue(const Value& from, M& out, Reader&) {
  out = static_cast<M>(readEnum(from, membersForContent<M>()));
}

template <class M>
  requires requires(M m, const Value& v, Reader& r) { m.read(v, r); }
void readValue(const Value& from, M& out, Reader& reader) {
  out.read(from, reader);
}

// A record: an object with the fields that the type describes.
template <class M>
  requires requires(Describe<M>& d) { M::describe(d); }
void readValue(const Value& from, M& out, Reader& reader) {
  typeOf<M>().read(from, &out, reader);
}

template <class M>
void readValue(const Value& from, Ref<M>& out, Reader& reader) {
  out = nullptr;
  if (from.isNull()) return;
  reader.refer(from, &out, [](void* slot, SceneObject& target, const Value& where) {
    if constexpr (std::is_same_v<M, SceneObject>) {
      *static_cast<Ref<M>*>(slot) = &target;
    } else {
      *static_cast<Ref<M>*>(slot) = componentOf<M>(target, where);
    }
  });
}

// By its name, or written in place: { "PlaySoundAction": { ... } }. One place is one asset, however
// often a scene or template is copied.
template <class M>
  requires std::is_base_of_v<Asset, M>
void readValue(const Value& from, const M*& out, Reader& reader) {
  out = nullptr;
  if (from.isNull()) return;
  if (from.kind() == Value::Kind::Object) {
    out = static_cast<const M*>(&reader.readInPlace(from, typeOf<M>()));
    return;
  }
  out = reader.content.find<M>(from.asText());
  if (!out) {
    reader.content.failUnknown(from, typeOf<M>().name, [](const Asset& asset) {
      return dynamic_cast<const M*>(&asset) != nullptr;
    });
  }
}

// One of a family: an object with one key, the class, and its fields.
void* readFamily(const Value&, const Type& family, Reader&);
template <class M>
void readValue(const Value& from, std::unique_ptr<M>& out, Reader& reader) {
  using Plain = std::remove_const_t<M>;
  out.reset();
  if (!from.isNull()) out.reset(static_cast<Plain*>(readFamily(from, typeOf<Plain>(), reader)));
}

template <class M>
void readValue(const Value& from, std::optional<M>& out, Reader& reader) {
  out.reset();
  if (!from.isNull()) readValue(from, out.emplace(), reader);
}

// All elements are made before the first is read: references remember where an element lies.
template <class M>
void readValue(const Value& from, std::vector<M>& out, Reader& reader) {
  out = std::vector<M>(from.size());
  for (std::size_t i = 0; i < out.size(); ++i) {
    if constexpr (std::is_same_v<M, bool>) {
      out[i] = from.at(i).asBool();
    } else {
      readValue(from.at(i), out[i], reader);
    }
  }
}

template <class M, std::size_t Size>
void readValue(const Value& from, std::array<M, Size>& out, Reader& reader) {
  if (from.size() != Size) from.fail("expected a list of " + std::to_string(Size));
  for (std::size_t i = 0; i < Size; ++i) readValue(from.at(i), out[i], reader);
}

template <class M>
void readValue(const Value& from, std::map<std::string, M>& out, Reader& reader) {
  out.clear();
  for (std::size_t i = 0; i < from.size(); ++i) {
    readValue(from.at(i), out[std::string(from.keyAt(i))], reader);
  }
}

template <class M>
constexpr ValueKind::Animated animatedAs() {
  using Animated = ValueKind::Animated;
  if constexpr (std::is_same_v<M, bool>) return Animated::Bool;
  if constexpr (std::is_same_v<M, int>) return Animated::Int;
  if constexpr (std::is_same_v<M, float>) return Animated::Float;
  if constexpr (std::is_same_v<M, Vec2>) return Animated::Vec2;
  if constexpr (std::is_same_v<M, Vec3>) return Animated::Vec3;
  if constexpr (std::is_same_v<M, Color>) return Animated::Color;
  return Animated::Never;
}

template <class M>
const ValueKind& valueKind() {
  static constexpr ValueKind kind{
      [](const Value& from, void* out, Reader& reader) {
        readValue(from, *static_cast<M*>(out), reader);
      },
      []() -> std::shared_ptr<void> { return std::make_shared<M>(); }, animatedAs<M>(),
      &Tell<M>::kind,
      [](const void* value) { return Tell<M>::value(*static_cast<const M*>(value)); }};
  return kind;
}

}  // namespace engine
