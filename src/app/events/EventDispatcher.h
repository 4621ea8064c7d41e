#pragma once

#include <deque>

#include "app/events/EventArgs.h"
#include "engine/objects/Component.h"

namespace N_application {

void logSecondDispatcher(const std::type_info& event);

// A bus for the events of one enumeration. Listeners are called in the order they were added.
//   An event that a listener fires is delivered after the current one, before the outermost
//   fireEvent returns.
//   A listener added or removed during a delivery joins or leaves after it.
template <class T>
class EventDispatcher : public engine::Component {
 public:
  static EventDispatcher* singleton() { return _singleton.get(); }

  // Nothing happens without a bus. What a listener throws comes out here and ends the delivery of
  // that event; those still queued go first the next time.
  static void fireEvent(T event, const EventArgs& args = {}) {
    if (EventDispatcher* bus = singleton()) bus->fire(event, args);
  }

  void addListener(T event, EventHandler handler) {
    if (_isDelivering) {
      _additions.emplace_back(event, handler);
    } else {
      addNow(event, handler);
    }
  }
  void removeListener(T event, EventHandler handler) {
    if (_isDelivering) {
      _removals.emplace_back(event, handler);
    } else {
      removeNow(event, handler);
    }
  }

  static void reset() {
    if (EventDispatcher* bus = singleton()) bus->forgetAll();
    _singleton = nullptr;
  }

 protected:
  void onCreated() override {
    if (_singleton) return logSecondDispatcher(typeid(T));
    _singleton = this;
  }
  void onDestroyed() override { forgetAll(); }

 private:
  using Change = std::pair<T, EventHandler>;
  struct QueuedEvent {
    T event;
    EventArgs::Kept args;
  };

  void fire(T event, const EventArgs& args) {
    if (_isDelivering || !_queue.empty()) {
      _queue.push_back({event, args.keep()});
      if (_isDelivering) return;
    } else {
      deliver(event, args);
    }
    while (!_queue.empty()) {
      const QueuedEvent next = std::move(_queue.front());
      _queue.pop_front();
      deliver(next.event, next.args.args());
    }
  }

  void deliver(T event, const EventArgs& args) {
    struct Delivery {
      EventDispatcher& bus;
      explicit Delivery(EventDispatcher& b) : bus(b) { bus._isDelivering = true; }
      ~Delivery() {
        bus._isDelivering = false;
        bus.applyChanges();
      }
    } delivery(*this);
    const auto place = static_cast<std::size_t>(event);
    if (place >= _handlers.size()) return;
    const std::vector<EventHandler>& handlers = _handlers[place];
    for (std::size_t i = 0; i < handlers.size(); ++i) handlers[i](args);
  }

  void applyChanges() {
    for (const auto& [event, handler] : _additions) addNow(event, handler);
    _additions.clear();
    for (const auto& [event, handler] : _removals) removeNow(event, handler);
    _removals.clear();
  }

  void addNow(T event, const EventHandler& handler) {
    if (static_cast<int>(event) < 0) return;  // no event at all
    const auto place = static_cast<std::size_t>(event);
    if (place >= _handlers.size()) _handlers.resize(place + 1);
    std::vector<EventHandler>& handlers = _handlers[place];
    // Listeners that were destroyed are cleared out before the list would have to grow.
    if (handlers.size() == handlers.capacity()) {
      std::erase_if(handlers, [](const EventHandler& old) { return !old; });
    }
    handlers.push_back(handler);
  }

  void removeNow(T event, const EventHandler& handler) {
    const auto place = static_cast<std::size_t>(event);
    if (place >= _handlers.size()) return;
    std::vector<EventHandler>& handlers = _handlers[place];
    const auto first = std::find(handlers.begin(), handlers.end(), handler);
    if (first != handlers.end()) handlers.erase(first);
  }

  // Empties the lists but keeps them, since a delivery may be walking through one.
  void forgetAll() {
    for (std::vector<EventHandler>& handlers : _handlers) handlers.clear();
    _queue.clear();
    _additions.clear();
    _removals.clear();
  }

  std::vector<std::vector<EventHandler>> _handlers;  // by event
  std::deque<QueuedEvent> _queue;
  std::vector<Change> _additions;
  std::vector<Change> _removals;
  bool _isDelivering = false;

  static inline engine::Ref<EventDispatcher> _singleton;
};

}  // namespace N_application
