#pragma once

#include <algorithm>
#include <vector>

#include "engine/objects/Delegate.h"

namespace engine {

// Delegates called in the order added. Those added during a call hear only the next one; those
// removed during a call are not called any more.
template <class... Args>
class Listeners {
 public:
  void add(Delegate<Args...> listener) { _listeners.push_back(listener); }

  bool contains(const Delegate<Args...>& listener) const {
    return std::find(_listeners.begin(), _listeners.end(), listener) != _listeners.end();
  }

  // Removes the first listener equal to this one.
  void remove(const Delegate<Args...>& listener) {
    for (std::size_t i = 0; i < _listeners.size(); ++i) {
      if (!(_listeners[i] == listener)) continue;
      if (_calls) {
        _listeners[i] = {};
      } else {
        _listeners.erase(_listeners.begin() + i);
      }
      return;
    }
  }

  void operator()(Args... args) { callUpTo(_listeners.size(), args...); }

  bool isEmpty() const { return _listeners.empty(); }

 protected:
  void callUpTo(std::size_t most, Args... args) {
    struct Walk {
      Listeners& list;
      explicit Walk(Listeners& l) : list(l) { ++list._calls; }
      ~Walk() {
        if (--list._calls == 0) std::erase_if(list._listeners, [](auto& l) { return !l; });
      }
    } walk(*this);
    for (std::size_t i = 0; i < std::min(most, _listeners.size()); ++i) {
      const Delegate<Args...> listener = _listeners[i];
      listener(args...);
    }
  }

 private:
  std::vector<Delegate<Args...>> _listeners;
  int _calls = 0;
};

}  // namespace engine
