#pragma once

#include <memory>

#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "engine/objects/SceneObject.h"

namespace N_application {
class MRandom;
}

namespace N_saveData {
struct BloomSaveData;
struct SproutSaveData;
struct StatefulRandomData;
}  // namespace N_saveData

namespace N_game {

class SpawnBoardActorAction;
struct ActorRemovedData;
struct ActorSpawnedData;
struct BloomChanceData;
struct BloomConsumedData;
struct ItemSlottedData;

// A sprout in bloom, known by its place.
struct BloomData {
  engine::Vec3 position{0};
  int level = 0;  // of the armour that it bloomed for
  E_BloomType type = E_BloomType::INVALID;
};

// The dryad's garden: the sprouts on the board, and which of them are in bloom. What a bloom gives
// comes from the armour that she wears. It is drawn from a pool in which so many of ten bloom.
class SproutManager final : public engine::Component {
 public:
  using Sprouts = std::vector<engine::Ref<BoardActor>>;

  // What makes a sprout bloom, and what takes the bloom off again.
  struct BloomSpawnData {
    static void describe(engine::Describe<BloomSpawnData>&);

    E_BloomType type = E_BloomType::INVALID;
    const Action* bloomAddTriggerBlockAction = nullptr;  // saves know the bloom by its name
    const Action* bloomRemoveTriggerBlockAction = nullptr;
  };

  static void describe(engine::Describe<SproutManager>&);

  const Sprouts& getSprouts() const { return _sprouts; }  // in the order they grew; some are gone
  const std::vector<BloomData>& getBlooms() const { return _blooms; }
  BoardActor* getClosestSproutActorToPoint(const engine::Vec3& position) const;
  bool doesSproutHaveBloom(const engine::SceneObject& sprout) const;
  int getBloomIndex(const engine::Vec3& position) const;  // -1: none
  int getSproutIndex(const BoardActor& sprout) const;     // -1: none

  void tryBloom(BoardActor* sprout);
  // Once for each sprout in a round: by the armour's chance, or for certain.
  void tryBonusBloomUsingArmorChance(BoardActor* sprout);
  void tryBonusBloom(BoardActor* sprout);

  std::string getAddTriggerActionForBloomType(E_BloomType type) const;  // its name, "" for none
  const Action* getRemoveTriggerActionForBloomType(E_BloomType type) const;

  // Saves
  std::vector<flatbuffers::Offset<N_saveData::SproutSaveData>> serializeSprouts(
      flatbuffers::FlatBufferBuilder& builder) const;
  std::vector<flatbuffers::Offset<N_saveData::BloomSaveData>> serializeBlooms(
      flatbuffers::FlatBufferBuilder& builder) const;
  flatbuffers::Offset<N_saveData::StatefulRandomData> serializeBloomRandom(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserializeSprout(const N_saveData::SproutSaveData& saved);
  void deserializeBloom(const N_saveData::BloomSaveData& saved);
  void deserializeBloomRandom(const N_saveData::StatefulRandomData* saved);

 protected:
  void onCreated() override;

 private:
  static std::shared_ptr<N_application::MRandom> makeBloomRandom();  // as the room's seed says
  void onBoardStart();
  void onActorSpawned(const ActorSpawnedData& spawn);
  void onActorRemoved(const ActorRemovedData& removal);
  void onBloomConsumed(const BloomConsumedData& bloom);
  void onPegTallyComplete();
  void onItemSlotted(const ItemSlottedData& slotted);
  void onHeroReachedExit();
  void tryBonusBloomAll();

  void refreshBloomPool();
  int countBlooming(const BloomChanceData& chance) const;
  bool canDraw() const { return _bloomSpawnPoolIndex < _bloomAddTriggerBlockPool.size(); }
  void drawFor(BoardActor& sprout);
  bool takeBonusAttempt(const BoardActor& sprout);
  void activateSproutBloomVisuals(BoardActor& sprout) const;
  const BloomSpawnData* findBloomSpawnData(E_BloomType type) const;

  // Authored
  const SpawnBoardActorAction* _sproutSpawnAction = nullptr;  // for those of a saved board
  std::vector<BloomSpawnData> _bloomAddTriggerBlockActions;
  const BuffDefinition* _bloomDoublingBuff = nullptr;    // of the hero: twice as many bloom...
  const BuffDefinition* _bloom100PercentBuff = nullptr;  // ...or all

  // Running
  Sprouts _sprouts;
  std::vector<bool> _sproutBloomsAttempted;              // each has one draw in its life...
  std::vector<bool> _sproutBloomsBonusAttemptsThisTurn;  // ...and may have one more in a round
  std::vector<BloomData> _blooms;
  std::vector<const Action*> _bloomAddTriggerBlockPool;  // none: a sprout that doesn't bloom
  std::size_t _bloomSpawnPoolIndex = 0;
  int _bloomSproutFrameIndex = 0;
  std::shared_ptr<N_application::MRandom> _bloomStatefulRandom;
  Subscriptions _events;
};

}  // namespace N_game
