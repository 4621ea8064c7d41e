#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"
#include "heroes/E_Hero.h"
#include "run/map/MapRoom.h"
#include "run/profile/E_Relic.h"
#include "run/profile/E_RunType.h"

namespace N_saveData {
struct ProfileSaveData;
struct RunSaveData;
}  // namespace N_saveData

namespace engine {
class Template;
}

namespace N_application {
class StatefulRandom;
}

namespace N_game {

class AbilityInstance;
class ItemDefinition;
class ItemInstance;
class MapState;
class PegDefinition;
class RunDetails;
enum class E_DialogCategory : int;
enum class E_RelicPool : int;
struct AbilityUsedData;
struct DialogEntryEventData;
struct DialogFilter;
struct DialogSequenceData;
struct LootData;
struct LootObject;
struct PlaceRecord;
struct PlayerInfoSnapshot;
struct PlayerRecord;
struct ProgressRecord;
struct RunRecord;
struct ShopUnlockData;
struct TestInfo;

// All that the game remembers of the player of this slot: what lasts over all runs, and the whole
// state of the run that is under way. ProfileRecords.h lists it, ProfileSave.cpp saves it.
class Profile final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_BoardState, int, INVALID = -1, Normal, PresentingExits, COUNT)
  static constexpr int worldCount = 3;

  Profile();
  ~Profile() override;

  static Profile* singleton() { return _singleton.get(); }
  static void resetSingleton();  // a new one in its place, for the slot used last
  static Profile& TESTinstantiateNewSingleton(const TestInfo& testInfo);

  void initialize(int profileSlot);
  void registerEventListeners();
  void unregisterEventListeners();
  int getProfileSlot() const;  // where the game is saved now
  void resetProfileData();
  void resetRunData();
  void clearHasActiveRun();  // the run is given up
  void setRunSaved() { _isRunSaved = true; }
  // This profile came from the slot's save or wrote it. No other one may write over that save.
  bool isSaveOwner() const { return _isSaveOwner; }
  void setSaveOwner() { _isSaveOwner = true; }

  // --- What it remembers, in ProfileRecords.h ---
  const PlayerRecord& playerRecord() const { return _player; }
  const ProgressRecord& progressRecord() const { return _progress; }
  const RunRecord& runRecord() const { return _run; }

  // --- The player ---
  bool isTesting() const { return _testInfo != nullptr; }
  const TestInfo* testInfo() const { return _testInfo; }
  void setTestDepth(int depth) { _testDepth = depth; }
  const std::string& playerGuid() const;
  std::uint32_t gameId() const;
  std::uint32_t sessionId() const;
  std::uint32_t totalShotsFired() const;
  const std::string& playerDisplayName() const;
  bool isPlayerNamed() const;
  void updatePlayerDisplayName(const std::string& newDisplayName,
                               const std::string& leaderboardDisplayName);
  std::string getProgressionUnlocksDisplayString() const;
  void setUnsupportedSaveVersionDetected() { _unsupportedSaveVersionDetected = true; }
  bool unsupportedSaveVersionDetected() const { return _unsupportedSaveVersionDetected; }
  // Told once each
  void setDailyUnlockPromptAlreadyViewed();
  void setWeeklyUnockPromptAlreadyViewed();
  void setHeroDruidUnockPromptAlreadyViewed();
  void setEncoreModeUnlockPromptAlreadyViewed();
  void setUpdateNotesRead();
  bool wereUpdateNotesDisplayed() const;  // the first ones and those of the encores
  bool allUpdateNotesAlreadyViewed() const;
  void setWaitingForAppleUserReviewPrompt(bool waits) { _waitsForReviewPrompt = waits; }
  void setWaitingForAppleNotificationPermPrompt(bool waits) { _waitsForNotificationPrompt = waits; }

  // --- Tutorials and unlocks ---
  bool hasCompletedFirstRunTutorial() const;
  void witnessTutorial(const std::string& id);
  bool hasWitnessedTutorial(const std::string& id) const;
  bool hasSeenRelicTutorial() const;
  void setRelicTutorialSeen();
  bool allHeroTutorialsCompleted() const;
  void DEBUG_skipTutorials(E_Hero hero);
  void DEBUG_skipAllTutorials();
  bool needsHeroTutorial(E_Hero hero) const;
  bool needsRandomStartingAbility(E_Hero hero) const { return !needsHeroTutorial(hero); }
  bool allPrerunTutorialsCompleteOrOverriden() const;
  // On the board with the first lessons, before a hero's first run.
  bool isPractising() const { return !allPrerunTutorialsCompleteOrOverriden(); }
  void setFirstRunTutorialComplete();
  bool suppressPegTally() const;
  void setSuppressPegTally(bool isActive);
  bool suppressFinale() const;  // the board goes on without monsters
  void setSuppressFinale(bool isActive);
  bool hasCompletedFTUELevel() const;
  bool hasUnlockedScarab() const;
  void unlockScarab();
  bool hasUnlockedRandomPotions() const;
  void unlockRandomPotions();
  bool hasUnlockedChaosRooms() const;
  void unlockChaosRooms();
  bool hasUnlockedDruid() const;  // the dryad, once each of the other heroes has set out
  bool giftGiverEliteUnlocked() const;
  void unlockGiftGiverEliteFight();
  const std::array<bool, 5>& giftGiverWOWTrinketsUnlocked() const;
  void unlockGiftGiverWOWTrinkets(int index);
  void unlockBonusProperty(const std::string& id);
  bool isBonusPropertyUnlocked(const std::string& id) const;

  bool getEnemyAbilityLearned(const PegDefinition& monster) const;
  void setEnemyAbilityLearned(const PegDefinition& monster);

  // --- Relics ---
  bool isRelicActive(E_Relic relic) const;
  void setRelicActive(E_Relic relic, bool isActive);
  int getRelicCount() const;
  int getActiveRelicCount() const;
  E_RelicState getRelicUnlockState(E_Relic relic) const;
  void unlockRelic(E_Relic relic);
  E_Relic unlockNextRelic();  // for a victory; INVALID when there is none to be had
  void masterActiveRelics();
  void tryMasterEndlessRelic();
  void masterRelicCheat(E_Relic relic);
  void unlockAllRelics();  // for developers; those mastered fall back
  int getRelicsUnlockedCount() const;
  int getRelicsUnlockedCountByPool(E_RelicPool pool) const;
  int getRelicsMasteredCount() const;
  int getRelicsMasteredCountByPool(E_RelicPool pool) const;
  int getRelicsCountByPool(E_RelicPool pool) const;
  bool checkIfAllRelicsUnlocked() const { return getRelicsUnlockedCount() == getRelicCount(); }
  bool checkIfAllRelicsUnlockedByPool(E_RelicPool pool) const;
  bool checkIfAllRunWinRelicsUnlocked() const;
  bool checkIfAllRelicsMastered() const { return getRelicsMasteredCount() == getRelicCount(); }
  bool checkIfAllRelicsMasteredByPool(E_RelicPool pool) const;
  bool checkIfRelicMasterByHero(int heroTypeToCheck, int relicToCheck) const;
  const std::vector<E_Relic>& getRelicsMasteredThisRun() const;
  void clearRelicsMasteredThisRun();

  // --- Encore ranks, 0 to 6 ---
  void setEncoreRankCompleted(int heroIndex, int rank);
  void setEncoreRankTopScore(int heroIndex, int rank, int score);
  bool isFirstTimePlayingEncoreRank(int heroIndex, int rank) const;  // EH_COUNT: with any hero
  int getTotalEncoreRanksCompleted() const;
  int getHighestCompletedEncoreRank(E_Hero heroType) const;  // -1: none

  // --- The run ---
  void startNewRun(std::shared_ptr<const RunDetails> details);
  void startLoadedRun();
  void generateNewActMap();
  void beginBoard();  // a fresh one
  void finishLevel(MapRoom::E_Exit exitTaken);
  void finalizeRun(const PlayerInfoSnapshot& snapshot);
  bool readyForRunReview();  // true once in a world
  void witnessMidRunReview();
  bool hasKilledWorldBoss(int world) const;
  bool hasEverKilledFinalBoss() const;
  bool getFirstTimeFinalBossKill() const;
  int runCount() const;  // with all heroes
  const PerHero<int>& classAttempts() const;
  const PlayerInfoSnapshot& lastRunSnapshot() const;
  const std::vector<int>& runReviewPanelQualities() const;
  int runReviewLastScore() const;
  void setRunReviewData(std::vector<int> panelQualities);
  int boardsWithoutSkillUse() const { return _boardsWithoutSkillUse; }
  bool abilityButtonsSwapped() const;
  void swapAbilityButtons();
  bool hasActiveRun() const;
  const RunDetails* activeRunDetails() const;
  E_RunType activeRunType() const;
  bool isPuzzle() const;     // of the day
  bool isNormalRun() const;  // neither that nor the week's challenge
  bool isPlainRun() const;   // nor one whose seed was chosen
  bool activeRunHasSeedOverride() const;
  E_Hero heroType() const;
  int loot() const;
  void modifyLoot(int delta);
  std::uint32_t duration() const;  // milliseconds
  void updateDuration(float seconds);
  std::uint32_t shotsFired() const;
  const ItemDefinition* endOfRunTrinket() const;
  void setEndOfRunTrinket(const ItemDefinition* trinket);
  const std::vector<std::string>& seasonalEventTags() const;
  void addSeasonalEventTag(const std::string& tag);
  void addSeasonalRules() const;  // those that belong to the tags

  // --- What chests offer ---
  void setLastItemDrop(const ItemInstance& item);
  void setLastAbilityDrop(const AbilityInstance& ability);
  // How many offers in a row were exchanged for gold
  void incrementItemSoldStreak();
  void clearItemSoldStreak();
  float getItemSoldStreakMultiplier() const;
  bool hasSavedLoot(int platform) const;
  const std::vector<LootData>& savedLoot() const;
  void saveLoot(int platform, const LootObject& loot);
  void clearSavedLoot();

  // --- Potions that tell what they do only when they are drunk ---
  const std::vector<const PegDefinition*>& randomPotionDefinitions() const;
  const std::vector<const PegDefinition*>& randomPotionsLearned() const;
  bool setRandomPotionLearned(const PegDefinition* definition);  // false: it was known
  const engine::Template* getModelPrefabForRandomPotion(const PegDefinition* definition) const;

  // --- Puzzles ---
  // The last one started counts once, however often it is played.
  void setDailyCompleted(int rewardPointsToAdd);
  void setWeeklyCompleted(int rewardPointsToAdd);
  void setWeeklyFailed(int rewardPointsToAdd);
  int endWeeklyChallenge(bool isVictory);  // the points that it brought
  const std::vector<int>& dailyCompletedIDs() const;
  int weeklyLastStartedID() const;
  bool wasCurrentDailyAlreadyCompleted() const;
  bool wasCurrentWeeklyAlreadyCompleted() const;
  bool wasCurrentWeeklyAlreadyFailed() const;
  bool isDailyCompleteByID(int id) const;
  bool isWeeklyCompletedByID(int id) const;
  bool isWeeklyAlreadyFailedByID(int id) const;
  int dailyLastViewedID() const;
  int weeklyLastViewedID() const;
  void setLastDailyViewed(int id);  // never goes back
  void setLastWeeklyViewed(int id);
  int totalPuzzlePoints() const;
  int totalPuzzlePointsDisplayed() const;
  void addToPuzzlePieceTotal(int amount);
  void addToDisplayedPuzzlePoints(int amount);

  // --- The town: kept until the game ends ---
  ShopUnlockData& shopUnlockData(int shopIndex, int slotCount);

  // --- Rooms and boards ---
  MapState* mapState();
  const MapState* mapState() const;
  bool isInBossRoom() const;  // the last one of an act, or of a puzzle
  int currentWorldIndex() const;
  int currentWorldIndexModEndless() const;
  int getCurrentDepth() const;
  int getCurrentLevelIndex() const;
  int getCurrentRoundIndex() const;  // -1 between boards
  bool hasActiveBoard() const;
  E_BoardState currentBoardState() const;
  void updateCurrentBoardState(E_BoardState state);
  const std::string& lastNodeId() const;
  void setLastNodeId(const std::string& id);
  int lastBoardIndex() const;
  void setLastBoardIndex(int index);
  const std::string& lastBoardID() const;
  void setLastBoardID(const std::string& id);
  int lastBackgroundIndex() const;
  void setLastBackgroundIndex(int index);
  // Where the scarabs and imps of this board sit, by peg; -1: nowhere yet
  int savedScarabPerchIndex() const;
  const std::vector<int>& savedAdditionalScarabPerchIndexes() const;
  void initializeNewAdditionalScarabPerch();
  const std::vector<int>& savedPotionImpPerchIndexes() const;
  const std::vector<int>& savedPotionImpDrinkCounters() const;
  void initializeNewPotionImpPerch();
  void setScarabTargetIndex(int pegIndex, int scarabCountIndex);  // 0: the first scarab
  void setPotionImpTargetIndex(int pegIndex, int impCountIndex);
  void setPotionImpDrinkCounter(int count, int impCountIndex);
  void letScarabPerchesKnow() const;
  void cacheStartingPegDefinitions(const std::vector<const PegDefinition*>& startingPegs);
  const std::vector<std::string>& startingPegs() const;  // their kinds
  std::vector<std::string>& usedBoardScenes();
  float superbombTimer() const;
  void setBombTimer(float seconds);
  void addElitesToPriorityPool(std::string_view pegName);  // the first room that may hold it
  std::vector<const NodeDefinition*>& elitePriorityRooms();
  std::vector<const NodeDefinition*>& eliteRoomsFallbacksNotUsed();

  // --- Random: each derived generator takes one draw of the room's own ---
  static std::uint64_t getMapSeed(std::uint64_t gameSeed, int worldIndex);
  static std::uint64_t getRoomSeed(std::uint64_t mapSeed, engine::Vec2 roomPosition);
  std::shared_ptr<N_application::StatefulRandom> getRoomDerivedRandom();
  std::shared_ptr<N_application::StatefulRandom> getScarabDerivedRandom();
  // The same for all of a world, whenever they are asked for
  std::shared_ptr<N_application::StatefulRandom> getRunReviewWheelRandom() const;
  std::shared_ptr<N_application::StatefulRandom> getRunReviewRewardRandom() const;

  // --- Dialogs ---
  E_DialogCategory getNextDialogCategory();
  const std::vector<const DialogSequenceData*>& allDialogs() const;
  const std::vector<const DialogSequenceData*>& availableDialogs() const;
  const std::vector<const DialogSequenceData*>& availableDialogsMinusRecentlySeen() const;
  const std::vector<std::string>& seenDialogs() const;
  void trackDialogSeen(const DialogSequenceData& dialog);
  // There is one filter of a key at a time; whoever removes one needs only the key.
  void setProfileDialogFilter(const DialogFilter& filter);
  void removeProfileDialogFilter(const std::string& key);
  void setRunDialogFilter(const DialogFilter& filter);
  void removeRunDialogFilter(const std::string& key);
  void setBoardDialogFilter(const std::string& text);  // until the board is left
  bool hasDialogFilter(const DialogFilter& filter) const;
  std::string getDialogFilterDebugLogging() const;

  // --- Saving ---
  flatbuffers::Offset<N_saveData::ProfileSaveData> serializeProfileData(
      flatbuffers::FlatBufferBuilder& builder) const;
  flatbuffers::Offset<N_saveData::RunSaveData> serializeRunData(
      flatbuffers::FlatBufferBuilder& builder) const;
  // These throw when the save is broken, and change nothing then.
  void deserializeProfileData(const N_saveData::ProfileSaveData* saved);
  void deserializeRunData(const N_saveData::RunSaveData* saved);

 private:
  void onActiveDeviceChanged();
  void onRoundBeginning();
  void onDialogEntry(const DialogEntryEventData& entry);
  void onHeroLaunchStarted();
  void onAbilityUsed(const AbilityUsedData& use);

  void initRunFromRunDetails(std::shared_ptr<const RunDetails> details);
  void addRelicRules() const;
  void initializeRngForRoom();
  void restoreRngForRoom(bool hasRoomState, bool hasScarabState);
  void updateWorldCycle();
  void finishWorld();
  void leaveBoard();
  void chooseRandomPotions();
  void ageDialogCooldowns();
  void initializeAvailableDialogs();
  void forgetSeenDialogs();
  void restDialog(const std::string& id);
  void rememberWhoFelledTheHero();
  void setDialogFilter(std::vector<DialogFilter>& filters, const DialogFilter& filter);
  void masterRelic(E_Relic relic);
  void markRelicMasteredByHero(E_Relic relic);
  void keepScore(const PlayerInfoSnapshot& snapshot);
  int heroIndex() const;

  struct Records;
  const std::unique_ptr<Records> _records;  // so that a new field recompiles few files
  PlayerRecord& _player;
  ProgressRecord& _progress;
  RunRecord& _run;
  PlaceRecord& _place;

  // This session
  int _currentSlot = 0;
  std::vector<ShopUnlockData> _shopUnlockData;
  const TestInfo* _testInfo = nullptr;
  int _testDepth = -1;
  int _boardsWithoutSkillUse = 0;
  float _durationRest = 0;   // of a millisecond, see updateDuration
  bool _isRunSaved = false;  // from then on it can be left and continued
  bool _isSaveOwner = false;
  unsigned _derivedRoomRandomCount = 0;  // these name the generators
  unsigned _derivedScarabRandomCount = 0;
  const std::unique_ptr<PlayerInfoSnapshot> _lastRunSnapshot;
  Subscriptions _events;
  bool _unsupportedSaveVersionDetected = false;
  bool _waitsForReviewPrompt = false;
  bool _waitsForNotificationPrompt = false;

  static engine::Ref<Profile> _singleton;
};

}  // namespace N_game
