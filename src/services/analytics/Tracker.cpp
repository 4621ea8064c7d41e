/*
 * Stamps events with time and number, keeps them in one log for the whole process and tells the
 * listeners. An event gets its time when it is made, its id when it is posted.
 */
#include "services/analytics/Tracker.h"

#include <algorithm>

#include "engine/objects/Engine.h"

namespace N_application {

TrackerEvent::TrackerEvent() : _eventTime(engine::services().clock.utcNow()) {}

WebEvent TrackerEvent::serializeForWeb() const {
  WebEvent webEvent;
  webEvent.addUintProperty("eventIndex", _eventId);
  serializeDataForPlayfab(webEvent);
  webEvent.time = _eventTime;
  return webEvent;
}

Tracker& Tracker::singleton() {
  static Tracker tracker;
  return tracker;
}

void Tracker::post(std::unique_ptr<TrackerEvent> event, bool isSilentMode) {
  event->setEventId(_nextEventId++);
  const Event posted = _eventLog.emplace_back(std::move(event));
  if (isSilentMode) return;
  // Goes through a copy, since a listener may add or remove listeners meanwhile; the shared
  // pointer keeps the event valid even if the log grows.
  for (const OnEventAdded& listener : std::vector(_listeners)) listener(*posted);
}

void Tracker::removeListener(OnEventAdded listener) {
  const auto found = std::ranges::find(_listeners, listener);
  if (found != _listeners.end()) _listeners.erase(found);
}

}  // namespace N_application
