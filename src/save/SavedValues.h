#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "app/Vector2Ex.h"
#include "engine/data/Asset.h"
#include "engine/data/Math.h"
#include "save/Each.h"
#include "save/NamedAsset.h"

// How each kind of value lies in a save:
//
//   numbers, enumerations      a number
//   std::string                a text
//   const ItemDefinition*      the asset's name. One that is gone is logged, and left out of lists
//   Vec2                       a Vector2SaveData
//   std::vector, std::array    a list
//   what has savedFields       a table of its own, see SavedFields.h
//   what has (de)serialize     likewise, by rules of its own
//   shared_ptr, optional       a table, or nothing
namespace N_saveData {

using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;

// What a builder takes where the table gives `Given`.
template <class Given>
struct StoredAs {
  using Type = Given;
};
template <class T>
struct StoredAs<const T*> {
  using Type = Offset<T>;
};
template <>
struct StoredAs<const Vector2SaveData*> {
  using Type = Vector2SaveData;
};

template <class T>
constexpr bool isAsset = std::is_convertible_v<T, const engine::Asset*>;
template <class T>
constexpr bool isArray = false;
template <class T, std::size_t Count>
constexpr bool isArray<std::array<T, Count>> = true;
template <class T>
constexpr bool isList = isArray<T>;
template <class T>
constexpr bool isList<std::vector<T>> = true;

// --- Writing

template <class Stored, class T>
Stored store(FlatBufferBuilder& builder, const T& value);

template <class List, class Element>
auto storeList(FlatBufferBuilder& builder, const List& list, Offset<flatbuffers::Vector<Element>>) {
  using Stored = typename StoredAs<Element>::Type;
  std::vector<Stored> stored;
  stored.reserve(list.size());
  for (const auto& one : list) stored.push_back(store<Stored>(builder, one));
  if constexpr (std::is_same_v<Stored, Vector2SaveData>) {
    return builder.CreateVectorOfStructs(stored);
  } else {
    return builder.CreateVector(stored);
  }
}

template <class Stored, class T>
Stored store(FlatBufferBuilder& builder, const T& value) {
  if constexpr (std::is_arithmetic_v<Stored> || std::is_enum_v<Stored>) {
    return static_cast<Stored>(value);
  } else if constexpr (std::is_same_v<T, engine::Vec2>) {
    return {value.x, value.y};
  } else if constexpr (std::is_same_v<T, std::string>) {
    return builder.CreateString(value);
  } else if constexpr (isAsset<T>) {
    return value ? builder.CreateString(value->name()) : Stored();
  } else if constexpr (isList<T>) {
    return storeList(builder, value, Stored());
  } else if constexpr (requires { T::savedFields(); }) {
    return T::savedFields().create(builder, value);
  } else if constexpr (requires { value.serialize(builder); }) {
    return value.serialize(builder);
  } else {
    return value ? store<Stored>(builder, *value) : Stored();
  }
}

// --- Reading. A list takes as much as it has room for.

template <class Table, class T>
void restoreTable(const Table& table, T& value) {
  if constexpr (std::is_same_v<T, engine::Vec2>) {
    value = N_extensions::Vector2Ex::CreateFrom(table);
  } else if constexpr (requires { T::savedFields(); }) {
    T::savedFields().read(table, value);
  } else if constexpr (requires { value = T::deserialize(table); }) {
    value = T::deserialize(table);
  } else if constexpr (requires { value.deserialize(table); }) {
    value.deserialize(table);
  } else if constexpr (requires { value.deserialize(&table); }) {
    value.deserialize(&table);
  } else if constexpr (requires { value = std::decay_t<decltype(*value)>::deserialize(table); }) {
    value = std::decay_t<decltype(*value)>::deserialize(table);
  } else if constexpr (requires { value.emplace(); }) {
    restoreTable(table, value.emplace());
  } else {
    value = std::make_shared<std::decay_t<decltype(*value)>>();
    restoreTable(table, *value);
  }
}

template <class Given, class T>
void restore(const Given& given, T& value);

template <class Stored, class T>
void restoreList(const flatbuffers::Vector<Stored>* list, std::vector<T>& values) {
  values.clear();
  for (const auto& one : each(list)) {
    T value{};
    restore(one, value);
    if constexpr (isAsset<T>) {
      if (!value) continue;
    }
    values.push_back(std::move(value));
  }
}
template <class Stored, class T, std::size_t Count>
void restoreList(const flatbuffers::Vector<Stored>* list, std::array<T, Count>& values) {
  const std::size_t count = std::min(flatbuffers::VectorLength(list), Count);
  for (std::size_t i = 0; i < count; ++i) {
    restore(list->Get(static_cast<flatbuffers::uoffset_t>(i)), values[i]);
  }
}

template <class Given, class T>
void restore(const Given& given, T& value) {
  if constexpr (!std::is_pointer_v<Given>) {
    value = static_cast<T>(given);
  } else if constexpr (std::is_same_v<T, std::string>) {
    value = flatbuffers::GetString(given);
  } else if constexpr (isAsset<T>) {
    value = N_game::namedAsset<std::remove_cv_t<std::remove_pointer_t<T>>>(
        flatbuffers::GetStringView(given));
  } else if constexpr (isList<T>) {
    restoreList(given, value);
  } else {
    if (given) restoreTable(*given, value);
  }
}

}  // namespace N_saveData
