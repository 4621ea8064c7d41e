#include "app/events/ReceiveGameEvent.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"

namespace N_game {

void ReceiveGameEvent::EventAction::describe(engine::Describe<EventAction>& type) {
  type.field("uiEvent", &EventAction::uiEvent)
      .field("gameEvent", &EventAction::gameEvent)
      .required("calls", &EventAction::calls);
}

void ReceiveGameEvent::describe(engine::Describe<ReceiveGameEvent>& type) {
  type.field("uiEventActions", &ReceiveGameEvent::_uiEventActions)
      .method("MarkForDisable", &ReceiveGameEvent::MarkForDisable);
}
static const engine::Registered<ReceiveGameEvent> registered{"ReceiveGameEvent"};

EventHandler ReceiveGameEvent::listenerOf(const EventAction& action) {
  return EventHandler(this, lifeKey(), &action, [](void*, const void* heard, const EventArgs&) {
    static_cast<const EventAction*>(heard)->calls();
  });
}

void ReceiveGameEvent::onEnabled() {
  _needsDisable = false;
  for (const EventAction& action : _uiEventActions) {
    if (auto* bus = UIEventDispatcher::singleton()) {
      bus->addListener(action.uiEvent, listenerOf(action));
    }
    if (auto* bus = GameEventDispatcher::singleton()) {
      bus->addListener(action.gameEvent, listenerOf(action));
    }
  }
}

void ReceiveGameEvent::onFrame(float) {
  if (_needsDisable) setEnabled(false);
}

void ReceiveGameEvent::onDisabled() {
  for (const EventAction& action : _uiEventActions) {
    if (auto* bus = UIEventDispatcher::singleton()) {
      bus->removeListener(action.uiEvent, listenerOf(action));
    }
    if (auto* bus = GameEventDispatcher::singleton()) {
      bus->removeListener(action.gameEvent, listenerOf(action));
    }
  }
}

}  // namespace N_game
