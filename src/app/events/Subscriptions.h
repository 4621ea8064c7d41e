#pragma once

#include <variant>

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/EventArgs.h"

namespace N_application {

// What an object listens to, until it leaves or is gone. A component that hears events only while
// it is enabled joins in onEnabled and leaves in onDisabled.
class Subscriptions {
 public:
  Subscriptions() = default;
  Subscriptions(const Subscriptions&) = delete;
  Subscriptions& operator=(const Subscriptions&) = delete;
  ~Subscriptions() { leave(); }

  using Event = std::variant<N_game::E_GameEvent, N_game::E_UIEvent>;

  template <auto Method, class Target>
  void join(Event event, Target* target) {
    join(event, EventHandler::to<Method>(target));
  }
  void join(Event event, EventHandler handler);  // without a bus there is nothing to hear
  void leave();                                  // all of them

 private:
  std::vector<std::pair<Event, EventHandler>> _joined;
};

}  // namespace N_application
