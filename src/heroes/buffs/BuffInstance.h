#pragma once

#include <flatbuffers/flatbuffers.h>

#include <memory>

#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/buffs/BuffEvents.h"

namespace N_saveData {
struct BuffInstanceSaveData;
}  // namespace N_saveData

namespace N_game {

class BoardActor;
class BoardEventContext;
class UIBuffIndicator;

// A buff as it lies on one actor: one record for each time it was applied.
class BuffInstance {
 public:
  using E_StackAdditionResult = N_game::E_StackAdditionResult;

  struct StackRecord {
    static auto savedFields();

    StackRecord() = default;
    StackRecord(const BuffDefinition& definition, std::string uniqueId, int stackCount,
                int roundsRemaining)
        : definition(&definition),
          uniqueId(std::move(uniqueId)),
          stackCount(stackCount),
          roundsRemaining(roundsRemaining),
          isPermanent(roundsRemaining == 0) {}

    const BuffDefinition* definition = nullptr;  // the buff's own, or a variant of it
    std::string uniqueId;                        // of whoever applied it
    int stackCount = 0;
    int roundsRemaining = 0;
    bool isPermanent = false;
    bool needsToUnapplyParentBuff = false;
    bool isLeaving = false;  // its actions play: they can't take from it again
  };
  using Records = std::vector<std::shared_ptr<StackRecord>>;

  void apply(const BuffDefinition& definition, const std::string& uniqueId, BoardActor* instigator,
             BoardActor* source, BoardActor* target, int level, int stackCount);
  E_StackAdditionResult addStacks(int stackCount, const BuffDefinition& newDefinition,
                                  const std::string& uniqueId);
  // 0 stacks or less: whole records. Those of a variant must bear the id, unless all of them go.
  void removeStacks(const BuffDefinition& definition, const std::string& uniqueId, int stackCount,
                    bool clearAll);
  void cleanUpExpiredStacks(bool forceExpireAllStacks);

  void onRoundBeginning();
  void onRoundEndEffectApplication();
  void onRoundEndEffectApplicationCompleted();

  const BuffDefinition* definition() const { return _definition; }
  BoardActor* instigator() const { return _instigator.get(); }
  BoardActor* source() const { return _source.get(); }
  BoardActor* target() const { return _target.get(); }
  void initializeVfx();  // its sign, made anew on each board
  const UIBuffIndicator* sign() const { return _durationVfx.get(); }
  void setTarget(BoardActor* newTarget);  // another peg took the old one's place
  bool isActive() const { return _isActive; }
  int currentStackCount() const;
  bool isType(BuffDefinition::E_Type type) const;
  bool hasRootDefinition(const BuffDefinition* definition) const {
    return definition == _definition;
  }
  bool containsStackRecord(const BoardActor* target, const BuffDefinition* definition,
                           std::string_view uniqueId) const;
  bool requiresRoundEffectPresentation() const;
  const Records& stackRecords() const { return _stackRecords; }
  std::string describe() const;

  flatbuffers::Offset<N_saveData::BuffInstanceSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  // None when the save names a buff that is gone.
  static std::shared_ptr<BuffInstance> deserialize(const N_saveData::BuffInstanceSaveData& saved);

 private:
  struct Removal;
  static auto savedFields();

  int stackCap() const;
  int durationOf(const BuffDefinition& definition) const;
  StackRecord* findStandingRecord() const;
  E_StackAdditionResult addNewRecord(int stackCount, int stacksAdded, int duration,
                                     const BuffDefinition& newDefinition,
                                     const std::string& uniqueId);
  E_StackAdditionResult incrementRecord(StackRecord& record, int stacksAdded,
                                        const BuffDefinition& newDefinition);
  std::vector<Removal> findRemovals(const BuffDefinition& definition, const std::string& uniqueId,
                                    int stackCount, bool clearAll) const;
  void removeStackRecords(const std::vector<Removal>& removals);
  void removeRecord(const Removal& removal);
  void unapply();

  BoardEventContext createActionContext() const;
  void play(const BuffDefinition::Actions& actions) const;
  void playPerStack(const BuffDefinition::Actions& actions, int stacks) const;
  void applyRoundActions() const;

  const BuffDefinition* _definition = nullptr;  // never a variant
  Records _stackRecords;                        // in the order they came
  int _level = 0;
  engine::Ref<BoardActor> _instigator, _source, _target;
  engine::Ref<UIBuffIndicator> _durationVfx;
  bool _isActive = false;  // until the last record is gone
};

}  // namespace N_game
