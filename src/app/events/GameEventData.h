#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/Names.h"
#include "board/DamageTypes.h"
#include "engine/data/Enum.h"
#include "engine/data/Math.h"
#include "engine/objects/Life.h"
#include "heroes/E_Hero.h"

// What the events of E_GameEvent carry.

namespace engine {
class SceneObject;
}
namespace N_saveData {
struct BoardSaveData;
}
namespace N_application {
class StatefulRandom;
}

namespace N_game {

class Ability;
class AbilityInstance;
class BoardActor;
class BuffDefinition;
class BuffInstance;
class ChallengeDefinition;
class EnginePhysicsObject;
class HeroBase;
class ItemInstance;
class LootChest;
class NodeDefinition;
class PegDefinition;
class PegState;
class RunDetails;
class RunParameters;
struct DialogSequenceData;

// --- Hero

struct HeroCreatedData {
  engine::Ref<engine::SceneObject> heroGameObject;
  engine::Ref<HeroBase> heroInstance;
  float radius = 0;
};

struct HeroReachedFloorData {
  engine::Vec3 heroPosition{0};
  float heroHealth = 0;
  bool hitCushion = false;
};

struct HeroReachedFinalePlatformData {
  int platformIndex = 0;
  engine::Ref<LootChest> lootChest;  // none: there was none
};

struct BroadcastSpikeDamageData {
  int amount = 0;
};

ENGINE_ENUM(E_LootReceivedSources, int, INVALID = -1, LootChest, DialogueReward, ChallengeReward,
            GrantItemAction, COUNT)

struct LootRecievedData {
  engine::Ref<AbilityInstance> ability;  // one of the two
  engine::Ref<ItemInstance> item;
  E_LootReceivedSources source = E_LootReceivedSources::INVALID;
};

struct AbilitySlottedData {
  engine::Ref<AbilityInstance> ability;
  int slotIndex = 0;
};

ENGINE_ENUM(E_Source, int, ES_GameInit, ES_Peg, ES_Debug, ES_ChallengeComplete)

struct HeroXpModifiedData {
  E_Source source = E_Source::ES_GameInit;
  int delta = 0;
  int totalXp = 0;
  int xpTowardNextLevel = 0;
  int requiredXpForLevel = 0;
  int pegIndex = -1;
};

// --- Board

// The points that a board may spend on what it is filled with.
struct SpawnAllotment {
  int objectivePoints = 0;
  int healthPoints = 0;
  int manaPoints = 0;
};

struct PopulatePegsRequestedData {
  const N_saveData::BoardSaveData* boardSaveData = nullptr;  // none for a fresh board
  const NodeDefinition* nodeDefinition = nullptr;
  SpawnAllotment spawnAllotment;
  std::shared_ptr<N_application::StatefulRandom> statefulRandom;
  int depth = 0;
  int world = 0;            // within the cycle of worlds
  int worldEndlessRaw = 0;  // counted on over all cycles
  bool isTreasureRoom = false;
  bool shouldForceFTUEMonsterSpawn = false;
  bool isSimulation = false;
  bool simShouldIncludeRandomPotions = false;
  std::vector<const PegDefinition*> simRandomPotionDefinitions;
};

struct BoardStartData {
  bool isTreasureRoom = false;
};

struct PegCreatedData {
  engine::Ref<PegState> pegState;
  int pegIndex = 0;
  bool isDefeatRequiredToExit = false;
  float radius = 0;
};

// What a peg hands on to the one that takes its place.
struct PegReplacePassThroughData {
  float health = 0;
  std::vector<engine::Ref<BuffInstance>> buffs;
};

struct PegRemovedData {
  int pegIndex = 0;
  engine::Vec3 position{0};
  const PegDefinition* replacementPegOnRemovalOverride = nullptr;
  PegReplacePassThroughData replacePassThroughData;
};

struct PegInitializedData {
  engine::Ref<BoardActor> actor;
};

struct PegDefeatedData {
  int pegIndex = 0;
  engine::Vec3 position{0};
  std::string definitionId;
  int defeatLootValue = 0;
  bool wasMonster = false;
  bool wasDefeatRequiredToExit = false;
  bool ignorePegTallyTracking = false;
};

struct PegDefeatInfo {
  int pegIndex = 0;
  engine::Vec3 position{0};
  int defeatLootValue = 0;
  const PegDefinition* definition = nullptr;
  bool isScarabEmpowered = false;
  bool isAlreadyRemoved = false;
  int scarabTriggeredCount = 0;
};

struct PegTallyPublishedData {
  std::vector<PegDefeatInfo> pegs;
};

struct PegScoredData {
  int pegIndex = 0;
  const PegDefinition* definition = nullptr;
  int value = 0;
  bool scarabPowered = false;
};

struct ScarabTriggeredData {
  engine::Ref<BoardActor> perchActor;
};

struct PegTallyCompleteData {
  bool isBoardExitTally = false;
};

struct FinaleStartedData {
  bool isTrinketRoom = false;
  bool isTreasureRoom = false;
};

struct SessionCompletedData {
  bool isVictory = false;
};

// --- Actors

struct DamageInfo;
struct ActorHealthModifiedData {
  static ActorHealthModifiedData Create(const DamageInfo& change, float previousHealth,
                                        float finalHealth, float maxHealth);

  E_HealthModificationReason reason = E_HealthModificationReason::INVALID;
  engine::Ref<BoardActor> source, target, instigator;
  engine::Ref<engine::SceneObject> targetSceneObject;
  float delta = 0;
  float finalHealth = 0;
  float prevHealthPercent = 0;
  float finalHealthPercent = 0;
  E_DamageType damageType = E_DamageType::INVALID;
};

struct ActorManaModifiedData {
  E_ManaModificationReason reason = E_ManaModificationReason::INVALID;
  engine::Ref<BoardActor> source, target, instigator;
  float delta = 0;
  float finalMana = 0;
  float prevHealthPercent = 0;
  float finalHealthPercent = 0;
};

// Each side of a contact: who, and by which of its bodies.
struct ActorCollidedData {
  engine::Ref<BoardActor> actor0, actor1;
  engine::Ref<EnginePhysicsObject> epo0, epo1;
};

struct ActorCollisionOnEnterData {
  engine::Ref<BoardActor> actor0, actor1;
  engine::Ref<EnginePhysicsObject> epo0, epo1;
  bool didActor0Evade = false;
  bool didActor1Evade = false;
};

struct ActorCollisionOnExitData {
  engine::Ref<BoardActor> actor0, actor1;
  engine::Ref<EnginePhysicsObject> epo0, epo1;
};

struct ActorCollisionWithNonActorOnEnterData {
  engine::Ref<BoardActor> actor;
  engine::Ref<EnginePhysicsObject> epo0, epo1;  // the actor's own, the other
};

struct ActorPerformHitData {
  engine::Ref<BoardActor> source, target;  // without both there was no hit
  engine::Ref<EnginePhysicsObject> sourcePhysics, targetPhysics;

  bool isValid() const { return source && target; }
};

struct DestroyActorRequestedData {
  engine::Ref<BoardActor> actor, owner;
  std::string actorContextKey;  // under which the owner remembers it
  const PegDefinition* replacementPegOnRemovalOverride = nullptr;
  PegReplacePassThroughData replacePassThroughData;
  bool alreadySentDefeatMessage = false;
  float delay = 0;  // seconds
  bool updateEnemyPanelUI = false;
};

struct ImmuneActorBlockedDamageData {
  engine::Ref<BoardActor> target;
};

struct BloomConsumedData {
  engine::Ref<BoardActor> target;
};

struct AbilityDeactivatedData {
  engine::Ref<BoardActor> user;
  const Ability* ability = nullptr;
};

struct AbilityUsedData {
  engine::Ref<BoardActor> user;
  const Ability* ability = nullptr;
};

struct AbilityReadyData {
  engine::Ref<BoardActor> user;
  const Ability* ability = nullptr;
};

struct BuffAppliedData {
  const BuffDefinition* definition = nullptr;
  const BuffDefinition* childDefinition = nullptr;
  engine::Ref<BoardActor> instigator, source, target;
  int stacks = 0;
};

struct BuffRemovedData {
  const BuffDefinition* definition = nullptr;
  engine::Ref<BoardActor> target;
};

struct BuffFailedData {
  const BuffDefinition* definition = nullptr;
  engine::Ref<BoardActor> target;
};

struct BuffStacksRemovedData {
  const BuffDefinition* definition = nullptr;
  engine::Ref<BoardActor> target;
  int stackCount = 0;
};

struct ActorDodgedData {
  engine::Ref<BoardActor> actor;
  int dodgedAmount = 0;
};

struct ActorSpawnedData {
  engine::Ref<BoardActor> actor;
  bool needsDramaCamTracking = false;
};

struct ActorRemovedData {
  engine::Ref<BoardActor> actor;
};

// --- Tutorials, dialogs and challenges

ENGINE_ENUM(E_TutorialType, int, LevelStart, AfterLootReceived, RoundStart, BuffActive,
            AfterExitsPresented)

struct TutorialRequestedData {
  E_TutorialType type = E_TutorialType::LevelStart;
  const BuffDefinition* buffDef = nullptr;
  bool buffOnHero = false;
  bool ignoreHasWitnessedCheck = false;
};

struct DialogSequenceStartRequestedData {
  const DialogSequenceData* dialogSequence = nullptr;
  bool speaker2StayOut = false;
};

struct DialogStartedData {
  const DialogSequenceData* dialogSequence = nullptr;
};

struct DialogEntryEventData {
  std::string eventID;
};

struct ReceiveChallengeRequestedData {
  const ChallengeDefinition* challenge = nullptr;
};

// --- Run

struct CharacterSelectedData {
  E_Hero heroType = E_Hero::EH_INVALID;
};

struct CharacterSelectOptionChangedData {
  int heroIndex = 0;  // of E_Hero
};

struct RunDetailsUpdatedData {
  std::shared_ptr<const RunDetails> details;
};

struct ScoreModifiedData {
  int delta = 0;
  int totalScore = 0;
};

struct NormalGameSeedUpdatedData {
  std::uint64_t seed = 0;
  bool overrideGameSeed = false;
  bool overrideGameSeedWithDirectSeedInput = false;
};

struct EncoreMenuOptionChangedData {
  const RunParameters* runParams = nullptr;
  int encoreRank = 0;
};

}  // namespace N_game
