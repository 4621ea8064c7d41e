#pragma once

#include <flatbuffers/flatbuffers.h>

#include <memory>

#include "engine/objects/Delegate.h"
#include "engine/system/Clock.h"
#include "services/analytics/WebEvent.h"

namespace N_saveData {
struct TrackerEventSaveData;
}

namespace N_application {

// Something worth noting, in the three forms that it may be asked for.
class TrackerEvent {
 public:
  TrackerEvent();
  virtual ~TrackerEvent() = default;

  virtual std::string ToString() const = 0;  // in one line
  virtual flatbuffers::Offset<N_saveData::TrackerEventSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const = 0;
  WebEvent serializeForWeb() const;

  std::uint32_t eventId() const { return _eventId; }
  void setEventId(std::uint32_t id) { _eventId = id; }

 protected:
  virtual void serializeDataForPlayfab(WebEvent& webEvent) const = 0;  // with its id

 private:
  engine::UtcTime _eventTime;
  std::uint32_t _eventId = 0;  // 0: not posted
};

// The log of all that was noted since the game was started. It stays in memory.
class Tracker {
 public:
  using Event = std::shared_ptr<const TrackerEvent>;
  using OnEventAdded = engine::Delegate<const TrackerEvent&>;

  static Tracker& singleton();

  void post(std::unique_ptr<TrackerEvent> event, bool isSilentMode);  // silent: no listener is told
  const std::vector<Event>& eventLog() const { return _eventLog; }
  void addListener(OnEventAdded listener) { _listeners.push_back(listener); }
  void removeListener(OnEventAdded listener);

 private:
  std::uint32_t _nextEventId = 1;
  std::vector<Event> _eventLog;
  std::vector<OnEventAdded> _listeners;
};

}  // namespace N_application
