#include "app/events/Subscriptions.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"

namespace N_application {
namespace {

// Calls the action with the bus of that event, if there is one.
template <class Action>
void onBusOf(const Subscriptions::Event& event, const Action& action) {
  std::visit(
      [&]<class E>(E value) {
        if (auto* bus = EventDispatcher<E>::singleton()) action(*bus, value);
      },
      event);
}

}  // namespace

void Subscriptions::join(Event event, EventHandler handler) {
  onBusOf(event, [&](auto& bus, auto value) { bus.addListener(value, handler); });
  _joined.push_back({event, handler});
}

void Subscriptions::leave() {
  for (const Joined& joined : _joined) {
    onBusOf(joined.event,
            [&](auto& bus, auto value) { bus.removeListener(value, joined.handler); });
  }
  _joined.clear();
}

}  // namespace N_application
