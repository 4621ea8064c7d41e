#include "board/events/BoardEventContext.h"

#include "board/BoardActor.h"
#include "board/events/ContextNamespace.h"
#include "board/events/SpecialContextValue.h"

namespace N_game {
namespace {

const ContextKey uniqueIdKey{"VAR"};  // holds what "$" stands for

}  // namespace

void BoardEventContext::clear() {
  _userDefinedContext.clear();
  _tempContextEntryStack.clear();
}

// --- Reading

std::optional<ContextValue> BoardEventContext::find(const ContextKey& key) const {
  const ContextKey name = processVariablesInKey(key);
  if (const SpecialContextValue* special = name.specialValue()) {
    ContextValue value = special->compute(*this);
    if (!isNothing(value)) return value;
  }
  const ContextValue* held = findHeld(name);
  return held ? std::optional<ContextValue>(*held) : std::nullopt;
}

bool BoardEventContext::ContainsKey(const ContextKey& key) const {
  return look(key, [](const ContextValue* value) { return value != nullptr; });
}

BoardActor* BoardEventContext::getActor(const ContextKey& key) const {
  return look(key, [](const ContextValue* value) -> BoardActor* {
    if (!value) return nullptr;
    if (const auto* actor = std::get_if<engine::Ref<BoardActor>>(value)) return actor->get();
    return dynamic_cast<BoardActor*>(livingOf(*value));
  });
}

ContextKey BoardEventContext::processVariablesInKey(const ContextKey& key) const {
  if (!key.takesUniqueId()) return key;
  const std::optional<int> uniqueId = get<int>(uniqueIdKey);
  return uniqueId ? ContextKey(constructUniqueKey(key.text(), *uniqueId)) : key;
}

// The topmost entry of that name decides. When what it refers to is gone, the stored value answers,
// and no set below it.
const ContextValue* BoardEventContext::findHeld(const ContextKey& key) const {
  const ContextEntry* entry = findEntry(key);
  if (entry && !isNothing(entry->getBoxedValue())) return &entry->getBoxedValue();
  for (const auto& [name, value] : _userDefinedContext) {
    if (name == key) return &value;
  }
  return nullptr;
}

const ContextEntry* BoardEventContext::findEntry(const ContextKey& key) const {
  for (auto set = _tempContextEntryStack.rbegin(); set != _tempContextEntryStack.rend(); ++set) {
    for (const ContextEntry& entry : **set) {
      if (entry.id() == key) return &entry;
    }
  }
  return nullptr;
}

// --- Writing

ContextValue& BoardEventContext::placeOf(const ContextKey& key) {
  const ContextKey name = processVariablesInKey(key);
  for (auto& [known, value] : _userDefinedContext) {
    if (known == name) return value;
  }
  return _userDefinedContext.emplace_back(name, ContextValue()).second;
}

void BoardEventContext::assignKeyOther(const BoardActor& selfActor) {
  for (const auto& [name, value] : _userDefinedContext) {
    const auto* actor = std::get_if<engine::Ref<BoardActor>>(&value);
    if (!actor || !*actor || *actor == &selfActor) continue;
    const engine::Ref<BoardActor> other = *actor;  // its place may move
    return set(ContextNamespace::KEY_OTHER, other);
  }
}

void BoardEventContext::pushContextEntrySet(std::shared_ptr<const EntrySet> set) {
  _tempContextEntryStack.push_back(std::move(set));
}

void BoardEventContext::popContextEntrySet() {
  if (!_tempContextEntryStack.empty()) _tempContextEntryStack.pop_back();
}

void BoardEventContext::modifyLatestContextEntry(const ContextEntry& updatedEntry) {
  for (auto set = _tempContextEntryStack.rbegin(); set != _tempContextEntryStack.rend(); ++set) {
    for (std::size_t i = 0; i < (*set)->size(); ++i) {
      if ((**set)[i].id() != updatedEntry.id()) continue;
      EntrySet changed = **set;  // the actor keeps its own
      changed[i] = updatedEntry;
      *set = std::make_shared<const EntrySet>(std::move(changed));
      return;
    }
  }
}

// --- Texts

std::string BoardEventContext::constructUniqueKey(std::string_view key, int uniqueId) {
  return std::string(key.substr(0, key.find('$'))) + std::to_string(uniqueId);
}

std::string BoardEventContext::ToString() const {
  std::string text = "Context:\n";
  for (std::size_t i = _tempContextEntryStack.size(); i-- > 0;) {
    text += "Temp" + std::to_string(i) + "\n";
    for (const ContextEntry& entry : *_tempContextEntryStack[i])
      text += "\t" + entry.ToString() + "\n";
  }
  text += "User\n";
  for (const auto& [name, value] : _userDefinedContext) {
    text += "\t" + name.text() + " : " + textOf(value) + "\n";
  }
  return text;
}

}  // namespace N_game
