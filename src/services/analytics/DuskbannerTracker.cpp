/*
 * Turns moments of a run into events in the shared Tracker log, and carries the newer part of that
 * log through a save. Posting does nothing while event tracking is switched off in GameParams;
 * otherwise the listeners are told. serialize writes the log from _firstToSave on, and
 * deserializeEventsData moves that mark before it puts the saved notes back.
 */
#include "services/analytics/DuskbannerTracker.h"

#include "board/ObjectMan.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run_generated.h"

namespace N_game {

std::size_t DuskbannerTracker::_firstToSave = 0;

void DuskbannerTracker::post(GameplayNote note) {
  if (!GameParams::enableDataTrackingEvents()) return;
  Tracker::singleton().post(std::make_unique<DuskbannerGameplayEvent>(std::move(note)), false);
}

void DuskbannerTracker::postRoomVisit() {
  if (!GameParams::enableDataTrackingEvents()) return;
  const auto room = static_cast<int>(DuskbannerGameplayEvent::currentRoomType());
  post({E_TrackerEvent::VisitRoom, {room}, {}});
}

void DuskbannerTracker::postDeath() {
  if (!GameParams::enableDataTrackingEvents()) return;
  std::vector<std::string> woes;
  for (const auto& woe : ObjectMan::getHeroState()->getWoeTrinkets()) {
    woes.push_back(woe->definition()->name());
  }
  const auto room = static_cast<int>(DuskbannerGameplayEvent::currentRoomType());
  GameplayNote note{E_TrackerEvent::Death, {room}, Profile::singleton()->startingPegs()};
  // Goes past post, which takes only a note: the woe trinkets travel beside it.
  Tracker::singleton().post(
      std::make_unique<DuskbannerGameplayEvent>(std::move(note), std::move(woes)), false);
}

flatbuffers::Offset<N_saveData::TrackerEventsSaveData> DuskbannerTracker::serialize(
    flatbuffers::FlatBufferBuilder& builder) {
  const std::vector<Tracker::Event>& log = Tracker::singleton().eventLog();
  std::vector<flatbuffers::Offset<N_saveData::TrackerEventSaveData>> events;
  for (std::size_t i = _firstToSave; i < log.size(); ++i) {
    events.push_back(log[i]->serialize(builder));
  }
  if (events.empty()) return 0;
  return N_saveData::CreateTrackerEventsSaveDataDirect(builder, &events);
}

void DuskbannerTracker::deserializeEventsData(const N_saveData::TrackerEventsSaveData* saved) {
  if (!saved || !saved->Events() || !GameParams::enableDataTrackingEvents()) return;
  // Marked before the loop, so that restored notes are saved again: with 5 events in the log and 3
  // in the save, they land at 5 to 7 and the next serialize starts at 5.
  _firstToSave = Tracker::singleton().eventLog().size();
  for (const N_saveData::TrackerEventSaveData* event : *saved->Events()) {
    // A kind added after RelicMastered must move this bound, or its notes are dropped on loading.
    if (event->Type() < 0 || event->Type() > static_cast<int>(E_TrackerEvent::RelicMastered))
      continue;
    GameplayNote note{static_cast<E_TrackerEvent>(event->Type()), {}, {}};
    if (event->IntValues()) {
      note.intValues.assign(event->IntValues()->begin(), event->IntValues()->end());
    }
    if (event->StringValues()) {
      for (const flatbuffers::String* text : *event->StringValues()) {
        note.stringValues.push_back(text->str());
      }
    }
    // Silent, so that listeners don't get the notes of an earlier session as new ones.
    Tracker::singleton().post(std::make_unique<DuskbannerGameplayEvent>(std::move(note)), true);
  }
}

}  // namespace N_game
