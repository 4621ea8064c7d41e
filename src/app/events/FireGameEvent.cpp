#include "app/events/FireGameEvent.h"

#include "app/events/ApplicationEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"

namespace N_game {

void FireGameEvent::Event::describe(engine::Describe<Event>& type) {
  type.field("event", &Event::event)
      .field("uiEvent", &Event::uiEvent)
      .field("appEvent", &Event::appEvent);
}

void FireGameEvent::describe(engine::Describe<FireGameEvent>& type) {
  type.field("event", &FireGameEvent::_event)
      .field("uiEvent", &FireGameEvent::_uiEvent)
      .field("appEvent", &FireGameEvent::_appEvent)
      .field("auxEvents", &FireGameEvent::_auxEvents)
      .field("fireOnAwake", &FireGameEvent::_fireOnAwake)
      .method("FireEvent", &FireGameEvent::FireEvent)
      .method("FireAuxEvent", &FireGameEvent::FireAuxEvent);
}
static const engine::Registered<FireGameEvent> registered{"FireGameEvent"};

void FireGameEvent::onCreated() {
  if (_fireOnAwake) FireEvent();
}

void FireGameEvent::FireEvent() { Event{_event, _uiEvent, _appEvent}.fire(); }

void FireGameEvent::FireAuxEvent(int index) { _auxEvents.at(index).fire(); }

void FireGameEvent::Event::fire() const {
  if (event != E_GameEvent::EGE_INVALID) GameEventDispatcher::fireEvent(event);
  if (uiEvent != E_UIEvent::INVALID) UIEventDispatcher::fireEvent(uiEvent);
  if (appEvent != E_ApplicationEvent::EAE_INVALID) {
    ApplicationStateMachine::fireEvent(ApplicationEvent(appEvent));
  }
}

}  // namespace N_game
