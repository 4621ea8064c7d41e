#pragma once

#include <vector>

#include "engine/objects/Delegate.h"

namespace N_game {

// Delegates called in the order added. Those added during a call are called in the same walk;
// those removed are not called any more, and nobody is passed over.
template <class... Args>
class ContactListeners {
 public:
  using Listener = engine::Delegate<Args...>;

  void add(Listener listener) { _listeners.push_back(listener); }

  // Removes the first listener equal to this one.
  void remove(const Listener& listener) {
    const auto first = std::find(_listeners.begin(), _listeners.end(), listener);
    if (first == _listeners.end()) return;
    if (_walks) {
      *first = {};
    } else {
      _listeners.erase(first);
    }
  }

  void operator()(Args... args) {
    struct Walk {
      ContactListeners& list;
      explicit Walk(ContactListeners& l) : list(l) { ++list._walks; }
      ~Walk() {
        if (--list._walks == 0) std::erase_if(list._listeners, [](auto& l) { return !l; });
      }
    } walk(*this);
    for (std::size_t i = 0; i < _listeners.size(); ++i) {
      const Listener listener = _listeners[i];
      listener(args...);
    }
  }

 private:
  std::vector<Listener> _listeners;
  int _walks = 0;
};

}  // namespace N_game
