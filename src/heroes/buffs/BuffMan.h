#pragma once

#include "engine/objects/Component.h"
#include "heroes/buffs/BuffDefinition.h"
#include "save/FlatBuffersForward.h"

namespace N_saveData {
struct BuffInstanceSaveData;
struct RunSaveData;
}  // namespace N_saveData

namespace N_game {

class BoardActor;

ENGINE_ENUM(E_BuffTargetType, int, INVALID, Hero, Peg)

// Owns the buffs on the board. They lie on their actors in stacks, for as long as nobody removes
// them: they have no effects and no rounds yet, and are not saved.
class BuffMan final : public engine::Component {
 public:
  struct BuffRemovalInfo {
    const BuffDefinition* definition = nullptr;
    std::string uniqueId;
    int stackCount = 0;  // 0: all
    bool shouldRemoveAllStacks = false;
    engine::Ref<BoardActor> target;
  };

  static BuffMan* singleton() { return _singleton.get(); }
  static void reset();

  // The id is that of whoever applies it, and will tell apart the variants of a buff.
  static void applyBuff(const BuffDefinition* definition, std::string_view uniqueId,
                        BoardActor* instigator, BoardActor* source, BoardActor* target, int level,
                        int stackCount);
  static void removeBuff(const BuffRemovalInfo& removal);
  static void handleImmunityApplied(BoardActor& target, BuffDefinition::E_Type type);

  static bool hasBuffApplied(const BoardActor* target, BuffDefinition::E_Type type);
  static bool hasBuffApplied(const BoardActor* target, const BuffDefinition* definition,
                             std::string_view uniqueId);
  static int getStacksAppliedTo(const BoardActor* target, BuffDefinition::E_Type type);
  static int getStacksOnTarget(const BoardActor* target, const BuffDefinition* definition,
                               std::string_view uniqueId);
  static bool hasRoundEffectsFor(E_BuffTargetType) { return false; }
  static void tryTutorials() {}

  bool hasActiveBuffs() const { return false; }  // that a save file would hold
  static std::vector<flatbuffers::Offset<N_saveData::BuffInstanceSaveData>> serialize(
      flatbuffers::FlatBufferBuilder& builder);
  static void deserialize(const N_saveData::RunSaveData*) {}

 protected:
  void onCreated() override { _singleton = this; }

 private:
  struct Buff {  // one for each definition on a target
    const BuffDefinition* definition;
    engine::Ref<BoardActor> target;
    int stacks;
  };

  template <class Matches>
  static int countStacks(const BoardActor* target, const Matches& matches);
  Buff* find(const BoardActor* target, const BuffDefinition* definition);

  std::vector<Buff> _buffs;
  static inline engine::Ref<BuffMan> _singleton;
};

}  // namespace N_game
