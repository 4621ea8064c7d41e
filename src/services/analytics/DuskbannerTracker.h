#pragma once

#include "services/analytics/DuskbannerGameplayEvent.h"

namespace N_saveData {
struct TrackerEventsSaveData;
}

namespace N_game {

// Notes what happens in a run, where the test definition asks for it; nothing leaves the machine.
class DuskbannerTracker {
 public:
  static void post(GameplayNote note);
  static void postRoomVisit();
  static void postDeath();

  // 0 when nothing was noted.
  static flatbuffers::Offset<N_saveData::TrackerEventsSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder);
  static void deserializeEventsData(const N_saveData::TrackerEventsSaveData* saved);

 private:
  // What lies before it in the log was saved with the run that was taken up again.
  static std::size_t _firstToSave;
};

}  // namespace N_game
