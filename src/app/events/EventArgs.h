#pragma once

#include <memory>
#include <typeinfo>

#include "app/Names.h"
#include "engine/data/Asset.h"
#include "engine/objects/Delegate.h"

namespace N_application {

// What an event says: nothing, or one value of any type. A look at the sender's value, good for
// the length of the call; keep() makes a copy that lasts.
//
//   fireEvent(E_GameEvent::EGE_BoardStart, BoardStartData{.isTreasureRoom = true});
//   ...
//   void onBoardStart(const BoardStartData& start) { start.isTreasureRoom ... }
//
// Scene objects, components and the like travel as engine::Ref, definitions as pointers to const.
class EventArgs {
  struct Kind {
    const std::type_info& type;
    std::shared_ptr<const void> (*copy)(const void*);
  };
  template <class T>
  static constexpr Kind kind{typeid(T), [](const void* value) -> std::shared_ptr<const void> {
                               return std::make_shared<const T>(*static_cast<const T*>(value));
                             }};

 public:
  EventArgs() = default;
  EventArgs(const EventArgs&) = delete;
  EventArgs& operator=(const EventArgs&) = delete;

  template <class T>
  EventArgs(const T& value) : _value(&value), _kind(&kind<T>) {
    static_assert(!std::is_array_v<T>, "give a std::string");
    if constexpr (std::is_pointer_v<T>) {
      static_assert(std::is_const_v<std::remove_pointer_t<T>>, "give an engine::Ref");
    }
  }

  bool isEmpty() const { return !_value; }

  // The value, or null when the event carries nothing of exactly this type.
  template <class T>
  const T* find() const {
    return _kind == &kind<T> ? static_cast<const T*>(_value) : nullptr;
  }
  // The value; throws when there is none of exactly that type.
  template <class T>
  const T& get() const {
    if (const T* value = find<T>()) return *value;
    fail(typeid(T));
  }

  class Kept {
   public:
    EventArgs args() const { return EventArgs(_value.get(), _kind); }

   private:
    friend class EventArgs;
    std::shared_ptr<const void> _value;
    const Kind* _kind = nullptr;
  };
  Kept keep() const {
    Kept kept;
    if (_value) kept._value = _kind->copy(_value);
    kept._kind = _kind;
    return kept;
  }

 private:
  EventArgs(const void* value, const Kind* kind) : _value(value), _kind(kind) {}
  [[noreturn]] void fail(const std::type_info& wanted) const;

  const void* _value = nullptr;
  const Kind* _kind = nullptr;
};

using EventHandler = engine::Delegate<const EventArgs&>;

}  // namespace N_application
