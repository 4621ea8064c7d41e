#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "board/events/ContextEntry.h"

namespace N_game {

class BoardActor;

// What is known of one event of the board, by name: who met whom, how hard, what changed. Some
// names are never stored, but answered from the board whenever they are read.
class BoardEventContext final : public engine::Living {
 public:
  using EntrySet = std::vector<ContextEntry>;

  BoardEventContext() { _userDefinedContext.reserve(16); }
  void clear();  // as new, for the next event; keeps its memory

  // The value of the key: a special one, else the topmost actor's own entry, else the stored one.
  // Nothing when there is none.
  std::optional<ContextValue> find(const ContextKey& key) const;
  bool ContainsKey(const ContextKey& key) const;

  // The value if it is of exactly this kind: bool, int, float, std::string, Vec2, E_DamageType.
  template <class T>
  std::optional<T> get(const ContextKey& key) const;
  // The living thing or asset of this class under the key, or none: BoardActor, SceneObject, any
  // component, any asset.
  template <class T>
  T* getObject(const ContextKey& key) const;
  template <class T>
  const T* getAsset(const ContextKey& key) const;
  BoardActor* getActor(const ContextKey& key) const;

  template <class T>
  void set(const ContextKey& key, const T& value) {  // in its old place, if it has one
    placeOf(key) = value;
  }

  // The entries of the actor whose turn it is. The set is shared, not copied: whoever changes an
  // actor's entries makes a new one.
  void pushContextEntrySet(std::shared_ptr<const EntrySet> set);
  void popContextEntrySet();
  void modifyLatestContextEntry(const ContextEntry& updatedEntry);

  // OTHER becomes the first stored actor that is not this one; without one it stays as it was.
  void assignKeyOther(const BoardActor& selfActor);

  static int claimNextUniqueId() { return UNIQUE_ID++; }
  static void raiseUniqueIdAbove(int id) { UNIQUE_ID = std::max(UNIQUE_ID, id + 1); }
  static std::string constructUniqueKey(std::string_view key, int uniqueId);
  std::string ToString() const;  // for reports

 private:
  using Stored = std::pair<ContextKey, ContextValue>;

  // Calls `take` with the value, or with none. The value of a plain key isn't copied.
  template <class Take>
  auto look(const ContextKey& key, const Take& take) const {
    if (key.isPlain()) return take(findHeld(key));
    const std::optional<ContextValue> value = find(key);
    return take(value ? &*value : nullptr);
  }
  const ContextValue* findHeld(const ContextKey& key) const;
  const ContextEntry* findEntry(const ContextKey& key) const;
  ContextKey processVariablesInKey(const ContextKey& key) const;
  ContextValue& placeOf(const ContextKey& key);

  static inline int UNIQUE_ID = 0;
  std::vector<Stored> _userDefinedContext;  // in the order of their first setting
  std::vector<std::shared_ptr<const EntrySet>> _tempContextEntryStack;
};

template <class T>
std::optional<T> BoardEventContext::get(const ContextKey& key) const {
  return look(key, [](const ContextValue* value) {
    const T* typed = value ? std::get_if<T>(value) : nullptr;
    return typed ? std::optional<T>(*typed) : std::nullopt;
  });
}

template <class T>
T* BoardEventContext::getObject(const ContextKey& key) const {
  return look(key, [](const ContextValue* value) {
    return value ? dynamic_cast<T*>(livingOf(*value)) : nullptr;
  });
}

template <class T>
const T* BoardEventContext::getAsset(const ContextKey& key) const {
  const auto asset = get<const engine::Asset*>(key);
  return asset ? dynamic_cast<const T*>(*asset) : nullptr;
}

}  // namespace N_game
