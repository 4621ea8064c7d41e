#pragma once

#include <memory>

#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "engine/objects/SceneObject.h"
#include "heroes/dryad/Places.h"

namespace N_application {
class MRandom;
}

namespace N_saveData {
struct BloomSaveData;
struct SproutSaveData;
struct StatefulRandomData;
}  // namespace N_saveData

namespace N_game {

class BoardEventContext;
class CheapThornBirdController;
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
//
// Her skills lean on the sprouts: she goes from one to another, and all near her throw with her.
// The reticle asks which of them are meant while such a skill is aimed.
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

  // The thorns in flight
  using ThornBirds = std::vector<engine::Ref<CheapThornBirdController>>;
  void trackThornBird(CheapThornBirdController& bird);
  void removeThornBird(const CheapThornBirdController& bird);
  const ThornBirds& getActiveThornBirds() const { return _activeThornBirds; }

  // Aiming at a sprout to go to. Places are (0, 0) where there is none.
  void aimingStarted();
  void aimingEnded() { _treeStrideAimActive = false; }
  engine::Vec2 getClosestSproutToInputDir(const engine::Vec3& heroPos, engine::Vec2 inputDir);
  engine::Vec2 getNextSproutInDirection(const engine::Vec3& heroPos, engine::Vec2 aimDir,
                                        engine::Vec2 nextDir);
  bool hasValidSproutTarget() const {
    return !isNowhere(_sproutForTreeStrideDelayedUpdate.position);
  }
  engine::Vec2 getSproutTarget() const { return _sproutForTreeStrideDelayedUpdate.position; }
  BoardActor* getSproutWalkTarget() const;  // where the hero goes, or went last
  const engine::Vec3& getSproutWalkDestinationPos() const { return _treeStrideDestinationPos; }

  // Aiming thorns
  void aimingThornBirdsStarted(const engine::Vec3& heroPos);
  void updateThornBlastSproutAimers(engine::Vec2 inputDir);

  // How much faster the hero goes that way for the sprouts that lie there.
  float calculateSwarmMoveSpeedBoost(engine::Vec2 inputDir) const;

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
  void onStart() override;
  void onFrame(float time) override;

 private:
  struct Pick {
    engine::Vec3 position{0};
    engine::Vec3 direction{0};  // from the hero
  };

  static std::shared_ptr<N_application::MRandom> makeBloomRandom();  // as the room's seed says
  void onBoardStart();
  void onActorSpawned(const ActorSpawnedData& spawn);
  void onActorRemoved(const ActorRemovedData& removal);
  void onBloomConsumed(const BloomConsumedData& bloom);
  void onPegTallyComplete();
  void onItemSlotted(const ItemSlottedData& slotted);
  void onHeroReachedExit();
  void tryBonusBloomAll();

  void check(const engine::Value& where) const;
  void onTreeStrideActivate();
  void startTravelling(const engine::Vec3& destination);
  void stopTravelling();  // the ballista has the hero now
  void travel(float time);
  void arrive(const engine::Vec3& direction);
  void showPath(bool isShown);
  void countDownSlowMo(float time);
  void onSproutThornBlastThrows(const BoardEventContext& cast);
  void throwFrom(BoardActor& sprout, const BoardEventContext& cast);
  void onAbilityUseInterrupted(const engine::Ref<engine::Living>& user);
  void hideThornAimers();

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
  // Of the hero: sprouts that throw thorns may bloom.
  const BuffDefinition* _thornBirdsBloomChanceBuff = nullptr;

  float _maxTargetingAngle = 0;            // degrees to either side of the aim
  float _maxKBMTargetingRadius = 0;        // about the cursor
  float _delayForTargetingUpdateTime = 0;  // seconds that another pick must last
  float _treeStrideTravelSpeed = 0;        // in a sixtieth of a second
  float _treeStrideMoveBoostScale = 0;     // speed on arrival
  float _treeStrideTeleportPosOffset = 0;  // beyond the sprout
  const engine::Template* _sproutWalkArrivalParticles = nullptr;
  engine::Ref<engine::SceneObject> _treeStridePathAnchorTransform;  // 1 long, along x
  const Action* _treeStrideSlowMoRemoveAction = nullptr;
  const Action* _treeStrideZoomRemoveAction = nullptr;
  engine::Ref<engine::SceneObject> _heroShadowGO;

  std::vector<engine::Ref<engine::SceneObject>> _sproutAimers;  // the last one shown is the hero's
  engine::Ref<engine::SceneObject> _thornBlastRadiusGO;
  const Action* _thornBlastSpawnActorAction = nullptr;
  float _thornBlastSproutRadius = 0;

  float _swarmMaxAngle = 0;  // degrees
  float _swarmMaxDistance = 0;
  float _swarmMaxSpeedBoost = 1;  // times the speed

  // Running
  Sprouts _sprouts;
  std::vector<bool> _sproutBloomsAttempted;              // each has one draw in its life...
  std::vector<bool> _sproutBloomsBonusAttemptsThisTurn;  // ...and may have one more in a round
  std::vector<BloomData> _blooms;
  std::vector<const Action*> _bloomAddTriggerBlockPool;  // none: a sprout that doesn't bloom
  std::size_t _bloomSpawnPoolIndex = 0;
  int _bloomSproutFrameIndex = 0;
  std::shared_ptr<N_application::MRandom> _bloomStatefulRandom;

  ThornBirds _activeThornBirds;
  std::vector<engine::Ref<BoardActor>> _aimedSprouts;  // one for each aimer before the hero's

  Sprouts _sproutsOrderedByAngle;
  Pick _sproutForTreeStride;               // what is highlighted...
  Pick _sproutForTreeStrideDelayedUpdate;  // ...and what is meant, a moment later
  float _delayForTargetingUpdateTimer = 0;
  bool _treeStrideAimActive = false;
  bool _isTimeToTreeStrideTravel = false;
  engine::Vec3 _treeStrideDestinationPos{0};
  float _treeStrideSlowMoExitTimer = 0;
  engine::Ref<EnginePhysicsObject> _heroEPO;
  Subscriptions _events;
};

}  // namespace N_game
