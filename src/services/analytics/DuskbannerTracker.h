#pragma once

#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "save/FlatBuffersForward.h"

namespace N_saveData {
struct TrackerEventsSaveData;
}

namespace N_game {

// Save files hold these numbers.
ENGINE_ENUM(E_TrackerEvent, int, StartRun, VisitRoom, WeaponDrop, ArmorDrop, SkillDrop, TrinketDrop,
            Dialogue, ChallengeReceived, ChallengeCompletion, LevelUp, RunReview, DefeatedBoss,
            Death, CompletedFTUE, FirstWorld1BossKill, FirstWorld2BossKill, FirstWorld3BossKill,
            FirstWorld1MidRunReview, FirstWorld2MidRunReview, FirstWorld3MidRunReview,
            RelicUnlocked, RelicMastered)

// Something that happened in a run, with the numbers and texts that its kind carries.
struct TrackerEvent {
  E_TrackerEvent type;
  std::vector<int> intValues;
  std::vector<std::string> stringValues;
};

// Notes what happens in a run, where the test definition asks for it; nothing leaves the machine.
class DuskbannerTracker {
 public:
  static void post(TrackerEvent event);
  static void reset() { _log.clear(); }

  // 0 when nothing was noted.
  static flatbuffers::Offset<N_saveData::TrackerEventsSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder);
  static void deserializeEventsData(const N_saveData::TrackerEventsSaveData* saved);

 private:
  static std::vector<TrackerEvent> _log;
};

}  // namespace N_game
