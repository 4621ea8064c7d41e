#include "services/analytics/DuskbannerTracker.h"

#include "run/definitions/GameParams.h"
#include "save_generated.h"

namespace N_game {

std::vector<TrackerEvent> DuskbannerTracker::_log;

void DuskbannerTracker::post(TrackerEvent event) {
  if (GameParams::enableDataTrackingEvents()) _log.push_back(std::move(event));
}

flatbuffers::Offset<N_saveData::TrackerEventsSaveData> DuskbannerTracker::serialize(
    flatbuffers::FlatBufferBuilder& builder) {
  if (_log.empty()) return 0;
  std::vector<flatbuffers::Offset<N_saveData::TrackerEventSaveData>> events;
  for (const TrackerEvent& event : _log) {
    const auto ints = event.intValues.empty() ? 0 : builder.CreateVector(event.intValues);
    const auto texts =
        event.stringValues.empty() ? 0 : builder.CreateVectorOfStrings(event.stringValues);
    events.push_back(
        N_saveData::CreateTrackerEventSaveData(builder, static_cast<int>(event.type), ints, texts));
  }
  return N_saveData::CreateTrackerEventsSaveDataDirect(builder, &events);
}

void DuskbannerTracker::deserializeEventsData(const N_saveData::TrackerEventsSaveData* saved) {
  if (!saved || !saved->Events() || !GameParams::enableDataTrackingEvents()) return;
  for (const N_saveData::TrackerEventSaveData* event : *saved->Events()) {
    if (event->Type() < 0 || event->Type() > static_cast<int>(E_TrackerEvent::RelicMastered))
      continue;
    TrackerEvent restored{static_cast<E_TrackerEvent>(event->Type()), {}, {}};
    if (event->IntValues()) {
      restored.intValues.assign(event->IntValues()->begin(), event->IntValues()->end());
    }
    if (event->StringValues()) {
      for (const flatbuffers::String* text : *event->StringValues()) {
        restored.stringValues.push_back(text->str());
      }
    }
    post(std::move(restored));
  }
}

}  // namespace N_game
