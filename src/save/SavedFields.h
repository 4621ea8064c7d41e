#pragma once

#include "save/SaveError.h"
#include "save/SavedValues.h"

// Joins what a class remembers with the fields of its save table. Each is one row, which writes it
// and reads it, so that nothing can be saved and then forgotten:
//
//   auto Sprout::savedFields() {  // declared in the class as `static auto savedFields();`
//     return N_saveData::fields<N_saveData::SproutSaveData>(
//         SAVED(Position, _position),
//         SAVED(AlreadyBloomed, _hasBloomed));
//   }
//
//   Sprout::savedFields().create(builder, sprout);
//   Sprout::savedFields().read(saved, sprout);
//
// It is defined before it is used, once for the whole game. A member that has savedFields itself is
// saved with them, also in lists. SavedValues.h tells what else can stand in a row.
//
// A field that a file lacks reads as 0, "" or an empty list; places of an array and members that
// are tables stay as they were.
#define SAVED(name, ...)                                                                      \
  N_saveData::Field(                                                                          \
      #name, [](auto& it) -> auto& { return it.__VA_ARGS__; },                                \
      [](auto& builder, const auto& value) { builder.add_##name(N_saveData::given(value)); }, \
      [](const auto& table) { return table.name(); })

namespace N_saveData {

template <class T>
T given(const T& value) {
  return value;
}
inline const Vector2SaveData* given(const Vector2SaveData& value) { return &value; }

template <class Member, class Add, class Get>
class Field {
 public:
  constexpr Field(const char* name, Member member, Add add, Get get)
      : _name(name), _member(member), _add(add), _get(get) {}

  // A load fails without it.
  constexpr Field required() const { return with(&Field::_isRequired); }
  // An array takes what it has room for, where otherwise a longer list fails the load.
  constexpr Field ignoresSurplus() const { return with(&Field::_ignoresSurplus); }
  constexpr Field leftOutWhenEmpty() const { return with(&Field::_isLeftOutWhenEmpty); }

  template <class Table, class Record>
  auto store(FlatBufferBuilder& builder, const Record& from) const {
    using Stored = typename StoredAs<decltype(_get(std::declval<const Table&>()))>::Type;
    const auto& value = _member(from);
    if constexpr (requires { value.empty(); }) {
      if (_isLeftOutWhenEmpty && value.empty()) return Stored();
    }
    return N_saveData::store<Stored>(builder, value);
  }

  template <class Builder, class Stored>
  void add(Builder& table, const Stored& stored) const {
    _add(table, stored);
  }

  template <class Table, class Record>
  void read(const Table& table, Record& into) const {
    const auto given = _get(table);
    auto& value = _member(into);
    if constexpr (std::is_pointer_v<decltype(given)>) {
      if (_isRequired && !given) fail("is missing");
    }
    if constexpr (isArray<std::decay_t<decltype(value)>>) {
      if (!_ignoresSurplus && flatbuffers::VectorLength(given) > value.size()) fail("is too long");
    }
    restore(given, value);
  }

 private:
  constexpr Field with(bool Field::* flag) const {
    Field changed = *this;
    changed.*flag = true;
    return changed;
  }
  [[noreturn]] void fail(const char* why) const {
    throw N_game::SaveError(std::string(_name) + " " + why);
  }

  const char* _name;
  Member _member;
  Add _add;
  Get _get;
  bool _isRequired = false;
  bool _ignoresSurplus = false;
  bool _isLeftOutWhenEmpty = false;
};

// Each row is a class of its own, so that all can be bases. A tuple takes longer to compile.
template <class Table, class... Rows>
class Fields : Rows... {
 public:
  constexpr explicit Fields(const Rows&... rows) : Rows(rows)... {}

  template <class Record>
  Offset<Table> create(FlatBufferBuilder& builder, const Record& from) const {
    return begin(builder, from).Finish();
  }

  // An open table that has the rows, for the caller to add more. Texts and tables that those refer
  // to must be made before.
  template <class Record>
  typename Table::Builder begin(FlatBufferBuilder& builder, const Record& from) const {
    return fill(builder, Rows::template store<Table>(builder, from)...);
  }

  template <class Record>
  void read(const Table& table, Record& into) const {
    (Rows::read(table, into), ...);
  }

 private:
  template <class... Stored>
  typename Table::Builder fill(FlatBufferBuilder& builder, const Stored&... values) const {
    typename Table::Builder table(builder);
    (Rows::add(table, values), ...);
    return table;
  }
};

template <class Table, class... Rows>
constexpr Fields<Table, Rows...> fields(const Rows&... rows) {
  return Fields<Table, Rows...>(rows...);
}

}  // namespace N_saveData
