#pragma once

#include <variant>

#include "app/events/EventArgs.h"

namespace N_game {
enum class E_GameEvent : int;
enum class E_UIEvent : int;
}  // namespace N_game

namespace N_application {

template <class Data, class Listener>
std::remove_cvref_t<Data> heardBy(void (Listener::*)(Data));

// A listener names what it hears: `void onPegScored(const PegScoredData& score)`. It may also take
// nothing, or the EventArgs where the event does not always carry the same.
template <auto Method, class Target>
EventHandler handlerOf(Target* target) {
  if constexpr (std::is_invocable_v<decltype(Method), Target*, const EventArgs&> ||
                std::is_invocable_v<decltype(Method), Target*>) {
    return EventHandler::to<Method>(target);
  } else {
    return EventHandler(target, static_cast<const engine::Living*>(target)->lifeKey(), nullptr,
                        [](void* self, const void*, const EventArgs& args) {
                          using Data = decltype(heardBy(Method));
                          (static_cast<Target*>(self)->*Method)(args.get<Data>());
                        });
  }
}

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
    join(event, handlerOf<Method>(target));
  }
  void join(Event event, EventHandler handler);  // without a bus there is nothing to hear
  void leave();                                  // all of them

 private:
  struct Joined {
    Event event;
    EventHandler handler;
  };
  std::vector<Joined> _joined;
};

}  // namespace N_application
