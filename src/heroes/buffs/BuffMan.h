#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"
#include "heroes/buffs/BuffInstance.h"

namespace N_saveData {
struct RunSaveData;
}

namespace N_game {

struct PegDefeatedData;

ENGINE_ENUM(E_BuffTargetType, int, INVALID, Hero, Peg)

// Owns the buffs of all actors, and leads them through the rounds. The hero's act when a round
// begins and then expire, those of pegs and monsters when it ends.
class BuffMan final : public engine::Component {
 public:
  using E_BuffTargetType = N_game::E_BuffTargetType;
  using Instances = std::vector<std::shared_ptr<BuffInstance>>;

  struct BuffRemovalInfo {
    const BuffDefinition* definition = nullptr;
    std::string uniqueId;
    int stackCount = 0;                  // 0: whole records
    bool shouldRemoveAllStacks = false;  // as many as are shown
    engine::Ref<BoardActor> target;
  };

  static BuffMan* singleton() { return _singleton.get(); }
  static void reset();

  // The id is that of whoever applies it: by it a variant's stacks are removed again.
  static void applyBuff(const BuffDefinition* definition, const std::string& uniqueId,
                        BoardActor* instigator, BoardActor* source, BoardActor* target, int level,
                        int stackCount);
  static void removeBuff(const BuffRemovalInfo& removal);
  static void handleImmunityApplied(BoardActor& target, BuffDefinition::E_Type type);

  static bool isTargetImmune(const BuffDefinition& definition, const BoardActor& target);
  static bool hasBuffApplied(const BoardActor* target, BuffDefinition::E_Type type);
  static bool hasBuffApplied(const BoardActor* target, const BuffDefinition* definition,
                             std::string_view uniqueId);
  static bool areAbilitiesBlocked(const BoardActor* target);
  static int getStacksAppliedTo(const BoardActor* target, BuffDefinition::E_Type type);
  static int getStacksOnTarget(const BoardActor* target, const BuffDefinition* definition,
                               std::string_view uniqueId);
  static int getTotalStacksActive(const BuffDefinition* definition);
  static bool hasRoundEffectsFor(E_BuffTargetType targetType);
  static bool hasActiveBuffs();
  static std::string describeBuffsForTarget(const BoardActor* target);
  static void tryTutorials();

  // When a peg takes another's place, the buffs go over to it.
  static Instances getBuffInstancesOnTarget(const BoardActor* target);
  static void addBuffInstancesToList(const Instances& buffs);

  static std::vector<flatbuffers::Offset<N_saveData::BuffInstanceSaveData>> serialize(
      flatbuffers::FlatBufferBuilder& builder);
  static void deserialize(const N_saveData::RunSaveData* saved);

 protected:
  void onCreated() override { _singleton = this; }
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  static Instances instances();  // as they are now: their actions may bring and take others
  static void dropInactive();

  void onRoundBeginning();
  void onMonsterRoundEnding();
  void onRoundEndingCompleted();
  void countDown(const Instances& buffs);
  void onPegDefeated(const PegDefeatedData& defeat);
  void onBoardStart();

  Instances _buffInstances;                // in the order they came
  Instances _buffInstancesToCleanUpEarly;  // this round is already taken off them
  Subscriptions _events;
  static inline engine::Ref<BuffMan> _singleton;
};

}  // namespace N_game
