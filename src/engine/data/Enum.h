#pragma once

#include <charconv>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// An enumeration whose members content names and the log prints. Values are plain numbers:
//   ENGINE_ENUM(E_Hero, int, EH_INVALID = -1, EH_Warrior, EH_Rogue)
// Works at namespace level; inside a class use ENGINE_MEMBER_ENUM.
#define ENGINE_ENUM(Name, Underlying, ...)      \
  enum class Name : Underlying { __VA_ARGS__ }; \
  inline std::string_view enumSource(Name) { return #__VA_ARGS__; }
#define ENGINE_MEMBER_ENUM(Name, Underlying, ...) \
  enum class Name : Underlying { __VA_ARGS__ };   \
  friend inline std::string_view enumSource(Name) { return #__VA_ARGS__; }

namespace engine {

using EnumMembers = std::vector<std::pair<std::string_view, std::int64_t>>;
EnumMembers readEnumSource(std::string_view source);
std::string noMember(std::string_view name, const EnumMembers& members);  // the error's text

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) { enumSource(e); };

template <NamedEnum E>
const EnumMembers& enumMembers() {
  static const EnumMembers members = readEnumSource(enumSource(E{}));
  return members;
}

// Those that content may name: all but the ones that an `isOutOfUse(E)` beside the enumeration
// tells.
template <NamedEnum E>
const EnumMembers& membersForContent() {
  static const EnumMembers members = [] {
    EnumMembers known = enumMembers<E>();
    if constexpr (requires(E e) { isOutOfUse(e); }) {
      std::erase_if(known, [](const auto& one) { return isOutOfUse(static_cast<E>(one.second)); });
    }
    return known;
  }();
  return members;
}

// The member's name, or the number where no member has that value.
template <NamedEnum E>
std::string enumName(E value) {
  const auto number = static_cast<std::int64_t>(value);
  for (const auto& [name, memberValue] : enumMembers<E>()) {
    if (memberValue == number) return std::string(name);
  }
  return std::to_string(number);
}

template <NamedEnum E>
std::optional<E> enumValue(std::string_view name) {
  for (const auto& [memberName, value] : enumMembers<E>()) {
    if (memberName == name) return static_cast<E>(value);
  }
  return std::nullopt;
}

}  // namespace engine
