#pragma once

#include <array>
#include <optional>

#include "app/random/MRandom.h"
#include "app/random/WeightedRandomBag.h"
#include "heroes/E_Hero.h"
#include "heroes/items/LootData.h"
#include "run/dialogs/DialogFilter.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

// What the profile remembers. A record holds what is forgotten together, so that to forget is to
// assign a new one. What has a row in its savedFields lasts beyond the program's end.
namespace N_game {

class PegDefinition;
struct DialogSequenceData;

template <class T>
using PerRelic = std::array<T, static_cast<std::size_t>(E_Relic::COUNT)>;
template <class T>
using PerWorld = std::array<T, Profile::worldCount>;
template <class T>
using PerEncoreRank = std::array<T, 7>;

// --- The player

struct DialogRecentlySeen {
  static auto savedFields();

  std::string id;
  int runsSinceLastSeen = 0;
};

struct DisplayedRecord {
  bool updateNotes = false;
  bool updateNotes12 = false;
  bool updateNotes13 = false;
  bool updateNotesEncore = false;
  bool dailyModeUnlock = false;
  bool weeklyModeUnlock = false;
  bool heroDruidUnlock = false;
  bool encoreModeUnlock = false;
};

// Who plays, and what is told or reached only once.
struct PlayerRecord {
  std::string guid;
  std::string displayName;
  std::uint32_t gameId = 0;     // of the last run: they are counted
  std::uint32_t sessionId = 1;  // likewise, by each load

  PerWorld<bool> hasKilledWorldBoss{};
  PerWorld<bool> hasReachedMidRunReview{};
  std::vector<DialogRecentlySeen> dialogsOnCooldown;
  int puzzlePoints = 0;
  int puzzlePointsDisplayed = 0;
  bool giftGiverEliteUnlocked = false;
  DisplayedRecord displayed;
};

struct TutorialRecord {
  std::vector<std::string> witnessedIds;
  bool hasCompletedFirstRun = false;
  PerHero<bool> hasCompletedFirstRunAs{};
  bool hasSeenRelics = false;
};

struct UnlockRecord {
  bool scarab = false;
  bool randomPotions = false;
  bool chaosRooms = false;
  std::vector<std::string> bonusProperties;
  std::array<bool, 5> giftGiverTrinkets{};
};

struct MasteredRelics {
  static auto savedFields();
  PerRelic<bool> relics{};
};

struct RelicRecord {
  PerRelic<E_RelicState> states{E_RelicState::Unlocked};  // the first one; the others are locked
  PerRelic<bool> areActive{};
  PerHero<MasteredRelics> masteredPerHero;
};

struct EncoreRecord {  // of one hero
  static auto savedFields();
  PerEncoreRank<bool> areCompleted{};
  PerEncoreRank<int> topScores{};
};

// Puzzles of the day and challenges of the week, by their numbers.
struct PuzzleRecord {
  static constexpr int neverStarted = 2147483647;

  void start(int id);
  // Adds it to one of the lists, once.
  bool finish(std::vector<int> PuzzleRecord::* list);
  bool isLastOneIn(std::vector<int> PuzzleRecord::* list) const;

  bool hasTried = false;
  int lastStartedID = neverStarted;
  int lastViewedID = -1;
  std::vector<int> completedIDs;
  std::vector<int> diedIDs;  // only weekly challenges are lost for good
};

// All that is achieved over many runs.
struct ProgressRecord {
  bool hasActiveRun = false;
  TutorialRecord tutorials;
  bool hasCompletedFTUELevel = false;
  PerHero<int> classAttempts{};
  std::uint32_t totalShotsFired = 0;
  UnlockRecord unlocks;
  std::vector<std::string> enemyAbilitiesLearned;
  RelicRecord relics;
  PerHero<EncoreRecord> encore;
  PuzzleRecord daily;
  PuzzleRecord weekly;
  std::vector<DialogFilter> dialogFilters;
  const ItemDefinition* endOfRunTrinket = nullptr;
};

// --- The run

const std::vector<WeightedValue>& dialogCategories();  // of the dialogs between two boards

struct DropWeights {
  static DropWeights base();  // by the game's definition

  int armor = 0;
  int weapon = 0;
  int ability = 0;
};

struct LastDrops {
  const ItemDefinition* armor = nullptr;
  const ItemDefinition* weapon = nullptr;
  const Ability* ability = nullptr;
};

// The potion imps of a board: where each sits, by peg (-1: nowhere yet), and what it drank.
struct ImpRecord {
  std::vector<int> perches;
  std::vector<int> drinks;
};

// What may still be said in a run, each list in an order of its own.
struct DialogLists {
  using List = std::vector<const DialogSequenceData*>;

  List all;        // that the run's hero may meet
  List available;  // not yet seen in this run
  List fresh;      // nor in the last few runs
};

struct RunRecord {
  static RunRecord empty();  // by the game's definition

  RunDetails::Made details;
  E_Hero heroType = E_Hero::EH_INVALID;
  std::vector<E_Relic> relicsMastered;  // in this order
  bool isFirstFinalBossKilled = false;  // by this profile
  int loot = 0;
  std::uint32_t shotsFired = 0;
  std::uint32_t duration = 0;  // milliseconds
  bool abilityButtonsSwapped = false;
  std::vector<std::string> seasonalEventTags;
  std::vector<const PegDefinition*> randomPotions;  // the place in this list decides the bottle
  std::vector<const PegDefinition*> randomPotionsLearned;

  std::optional<MapState> mapState;
  std::vector<std::string> usedBoardScenes;
  std::string lastBoardID;
  std::vector<const NodeDefinition*> elitePriorityRooms;
  std::vector<const NodeDefinition*> eliteFallbacksLeft;

  int roundIndex = -1;  // none between boards
  Profile::E_BoardState boardState = Profile::E_BoardState::Normal;
  bool suppressPegTally = false;
  bool isSkillUsedOnBoard = false;        // not saved
  std::vector<std::string> startingPegs;  // the kinds
  int scarabPerch = -1;                   // by peg; -1: nowhere yet
  std::vector<int> additionalScarabPerches;
  ImpRecord potionImps;
  float superbombTimer = 9999;  // none ticks

  bool reviewSeen = false;
  std::vector<int> reviewPanelQualities;
  int reviewLastScore = 0;

  std::optional<WeightedRandomBag> dialogCategoryBag;
  DialogLists dialogs;
  std::vector<DialogFilter> dialogFilters;
  std::vector<std::string> boardDialogFilterKeys;  // of those that end with the board
  std::vector<std::string> seenDialogs;

  DropWeights dropWeights;  // the longer a kind hasn't come, the likelier it is
  LastDrops lastDrops;
  std::vector<LootData> savedLoot;  // in the chests of the board's finale, by platform
  std::uint32_t itemSoldStreak = 0;
};

// Where the run is. All of it stays after the end, until the next run sets it.
struct PlaceRecord {
  std::uint64_t gameSeed = 1;
  std::shared_ptr<MRandom> roomRandom;
  std::shared_ptr<MRandom> scarabRandom;
  int worldIndex = 0;  // counted on in endless play
  int worldIndexModEndless = 0;
  std::string lastNodeId;
  int lastBoardIndex = 0;
  int lastBackgroundIndex = 0;
  float chanceForDialogue = 0;
  bool suppressFinale = false;
};

// What is open in a shop of the town.
struct ShopUnlockData {
  bool shopUnlocked = false;
  std::vector<bool> slotsUnlocked{true};
};

}  // namespace N_game
