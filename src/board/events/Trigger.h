#pragma once

#include <flatbuffers/flatbuffers.h>

#include <string>
#include <vector>

#include "board/events/E_BoardEvent.h"
#include "engine/data/Describe.h"

namespace N_saveData {
struct TriggerBlockSaveData;
struct TriggerSaveData;
}  // namespace N_saveData

namespace N_game {

class Action;
class Condition;

// When this happens on the board and the condition holds, do these.
struct Trigger {
  static void describe(engine::Describe<Trigger>&);

  E_BoardEvent boardEvent = E_BoardEvent::INVALID;
  const Condition* condition = nullptr;       // none only where a save names one that is gone
  std::vector<const Action*> actions;         // likewise
  bool shouldBeExclusiveWithinBlock = false;  // the rest of the block then sits this event out
  bool refreshEventContextOnTrigger = false;  // the triggers after it see the entries it changed

  flatbuffers::Offset<N_saveData::TriggerSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  static Trigger deserialize(const N_saveData::TriggerSaveData& saved);

 private:
  void check(const engine::Value& where) const;
};

// Triggers that are granted to an actor together, and taken from it together.
struct TriggerBlock {
  static void describe(engine::Describe<TriggerBlock>&);

  std::string id;
  std::vector<Trigger> triggers;
  int level = 0;  // at which it was granted

  bool isValid() const { return !id.empty() && !triggers.empty(); }
  flatbuffers::Offset<N_saveData::TriggerBlockSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  static TriggerBlock deserialize(const N_saveData::TriggerBlockSaveData& saved);
};

}  // namespace N_game
