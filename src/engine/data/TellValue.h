#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Asset.h"
#include "engine/data/Curve.h"
#include "engine/data/Enum.h"
#include "engine/data/Math.h"
#include "engine/objects/Life.h"

// How each C++ type is told to those who write content: what it takes, and a value of it. The other
// way round than ReadValue.h.
namespace engine {

class Type;
template <class T>
const Type& typeOf();
template <class T>
class Describe;
std::string readableName(const std::type_info&);
std::string fullName(const std::type_info&);  // with the classes around it: "Stat::E_Type"

// What a field takes. A list has the members or the type of what it holds.
struct ToldKind {
  std::string name;
  const EnumMembers* members = nullptr;
  const Type* type = nullptr;  // of a record, an asset or a component
};
const std::string& nameOf(const Type&);

std::string tellNumber(double);
std::string tellText(std::string_view);
std::string tellList(const std::vector<std::string>&);
std::string tellColor(const Color&);
std::string tellRecord(const Type&, const void* record);  // the fields that differ from a new one

template <class M>
struct Tell {
  static constexpr bool isRecord = requires(Describe<M>& d) { M::describe(d); };

  static ToldKind kind() {
    if constexpr (std::is_same_v<M, bool>) return {"true or false"};
    if constexpr (std::is_integral_v<M>) return {"whole number"};
    if constexpr (std::is_floating_point_v<M>) return {"number"};
    if constexpr (std::is_same_v<M, std::string>) return {"text"};
    if constexpr (std::is_same_v<M, Color>) return {"colour"};
    if constexpr (std::is_same_v<M, Vec2>) return {"[x, y]"};
    if constexpr (std::is_same_v<M, Vec3>) return {"[x, y, z]"};
    if constexpr (std::is_same_v<M, KeyedCurve>) return {"curve"};
    if constexpr (NamedEnum<M>) return {fullName(typeid(M)), &membersForContent<M>()};
    if constexpr (isRecord) return {nameOf(typeOf<M>()), nullptr, &typeOf<M>()};
    if constexpr (requires { M::told; }) return {M::told};
    return {readableName(typeid(M))};
  }

  static std::string value([[maybe_unused]] const M& value) {
    if constexpr (std::is_same_v<M, bool>) return value ? "true" : "false";
    if constexpr (std::is_arithmetic_v<M>) return tellNumber(static_cast<double>(value));
    if constexpr (std::is_same_v<M, std::string>) return tellText(value);
    if constexpr (std::is_same_v<M, Color>) return tellColor(value);
    if constexpr (std::is_same_v<M, Vec2>)
      return tellList({tellNumber(value.x), tellNumber(value.y)});
    if constexpr (std::is_same_v<M, Vec3>) {
      return tellList({tellNumber(value.x), tellNumber(value.y), tellNumber(value.z)});
    }
    if constexpr (NamedEnum<M>) return tellText(enumName(value));
    if constexpr (isRecord) return tellRecord(typeOf<M>(), &value);
    if constexpr (requires { tellText(value.text()); }) return tellText(value.text());
    return "";
  }
};

template <class M>
struct Tell<const M*> {
  static ToldKind kind() { return {nameOf(typeOf<M>()) + " asset", nullptr, &typeOf<M>()}; }
  static std::string value(const M* value) { return value ? tellText(value->name()) : "null"; }
};

template <class M>
struct Tell<Ref<M>> {
  static ToldKind kind() { return {"path to a " + readableName(typeid(M)), nullptr, &typeOf<M>()}; }
  static std::string value(const Ref<M>&) { return "null"; }
};

template <class M>
struct Tell<std::unique_ptr<M>> {
  using Plain = std::remove_const_t<M>;
  static ToldKind kind() { return {"one " + nameOf(typeOf<Plain>()), nullptr, &typeOf<Plain>()}; }
  static std::string value(const std::unique_ptr<M>& value) { return value ? "" : "null"; }
};

template <class M>
struct Tell<std::optional<M>> : Tell<M> {
  static std::string value(const std::optional<M>& value) {
    return value ? Tell<M>::value(*value) : "null";
  }
};

template <class List, class M>
struct TellMany {
  static ToldKind kind() {
    ToldKind one = Tell<M>::kind();
    one.name = "list of " + one.name;
    return one;
  }
  static std::string value(const List& values) {
    std::vector<std::string> told;
    for (const M& value : values) told.push_back(Tell<M>::value(value));
    return tellList(told);
  }
};
template <class M>
struct Tell<std::vector<M>> : TellMany<std::vector<M>, M> {};
template <class M, std::size_t Size>
struct Tell<std::array<M, Size>> : TellMany<std::array<M, Size>, M> {};

template <class M>
struct Tell<std::map<std::string, M>> {
  static ToldKind kind() {
    ToldKind one = Tell<M>::kind();
    one.name = "by name: " + one.name;
    return one;
  }
  static std::string value(const std::map<std::string, M>&) { return "{}"; }
};

}  // namespace engine
