#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/Names.h"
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

class AbilityInstance;
class BoardActor;
class BuffDefinition;
class BuffInstance;
class ChallengeDefinition;
class HeroBase;
class ItemInstance;
class LootChest;
class NodeDefinition;
class PegDefinition;
class PegState;
class RunDetails;
class RunParameters;
struct DialogSequenceData;

// --- Hero ---------------------------------------------------------------------------------------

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

// --- Board --------------------------------------------------------------------------------------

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

struct HeroReachedFinalePlatformData {
  int platformIndex = 0;
  engine::Ref<LootChest> lootChest;  // none: there was none
};

// --- Tutorials, dialogs and challenges ----------------------------------------------------------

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

// --- Run ----------------------------------------------------------------------------------------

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
