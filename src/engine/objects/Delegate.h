#pragma once

#include <tuple>
#include <type_traits>

#include "engine/objects/Life.h"

namespace engine {

// A method of a living target. Delegates with the same target and method are equal, so a new one
// can remove a listener that was added earlier. A call to a dead target is skipped. A method may
// take fewer arguments than the delegate is called with.
template <class... Args>
class Delegate {
 public:
  Delegate() = default;

  template <auto Method, class Target>
  static Delegate to(Target* target) {
    return Delegate(target, static_cast<const Living*>(target)->lifeKey(), nullptr,
                    [](void* object, const void*, Args... args) {
                      auto* self = static_cast<Target*>(object);
                      if constexpr (std::is_invocable_v<decltype(Method), Target*, Args...>) {
                        std::invoke(Method, self, args...);
                      } else {
                        std::invoke(Method, self);
                      }
                    });
  }

  // A call that is known only at run time: `more` tells calls to one target apart.
  using Stub = void (*)(void* target, const void* more, Args...);
  Delegate(void* target, LifeKey key, const void* more, Stub stub)
      : _target(target), _more(more), _stub(stub), _key(key) {}

  void operator()(Args... args) const {
    if (_key.isAlive()) _stub(_target, _more, args...);
  }

  explicit operator bool() const { return _key.isAlive(); }
  friend bool operator==(const Delegate&, const Delegate&) = default;

 private:
  void* _target = nullptr;
  const void* _more = nullptr;
  Stub _stub = nullptr;
  LifeKey _key;
};

}  // namespace engine
