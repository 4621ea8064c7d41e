#pragma once

#include <limits>

#include "engine/objects/Listeners.h"

namespace N_game {

// Listeners of which those added during a call are called in the same walk.
template <class... Args>
class ContactListeners : public engine::Listeners<Args...> {
 public:
  void operator()(Args... args) {
    this->callUpTo(std::numeric_limits<std::size_t>::max(), args...);
  }
};

}  // namespace N_game
