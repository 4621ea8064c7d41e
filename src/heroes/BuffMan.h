#pragma once

#include "engine/objects/Component.h"
#include "heroes/BuffDefinition.h"

namespace flatbuffers {
class FlatBufferBuilder;
template <class T>
struct Offset;
}  // namespace flatbuffers
namespace N_saveData {
struct BuffInstanceSaveData;
struct RunSaveData;
}  // namespace N_saveData

namespace N_game {

class BoardActor;

ENGINE_ENUM(E_BuffTargetType, int, INVALID, Hero, Peg)

// Owns the buffs on the board. Nothing applies any yet.
class BuffMan final : public engine::Component {
 public:
  struct BuffRemovalInfo {
    const BuffDefinition* definition = nullptr;
    std::string uniqueId;
    int stackCount = 0;
    bool shouldRemoveAllStacks = false;
    engine::Ref<BoardActor> target;
  };

  static BuffMan* singleton() { return _singleton.get(); }
  static void reset() {}
  static void removeBuff(const BuffRemovalInfo&) {}
  static bool hasBuffApplied(const BoardActor*, BuffDefinition::E_Type) { return false; }
  static bool hasBuffApplied(const BoardActor*, const BuffDefinition*, std::string_view) {
    return false;
  }
  static int getStacksAppliedTo(const BoardActor*, BuffDefinition::E_Type) { return 0; }
  static int getStacksOnTarget(const BoardActor*, const BuffDefinition*, std::string_view) {
    return 0;
  }
  static void handleImmunityApplied(BoardActor&, BuffDefinition::E_Type) {}
  static bool hasRoundEffectsFor(E_BuffTargetType) { return false; }
  static void tryTutorials() {}

  bool hasActiveBuffs() const { return false; }
  static std::vector<flatbuffers::Offset<N_saveData::BuffInstanceSaveData>> serialize(
      flatbuffers::FlatBufferBuilder& builder);
  static void deserialize(const N_saveData::RunSaveData*) {}

 protected:
  void onCreated() override { _singleton = this; }

 private:
  static engine::Ref<BuffMan> _singleton;
};

}  // namespace N_game
