#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"
#include "run/profile/ProfileRecords.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_saveData {
struct ProfileSaveData;
struct RunSaveData;
}  // namespace N_saveData

namespace engine {
class Template;
}

namespace N_game {

class NodeDefinition;
class PegDefinition;
enum class E_DialogCategory : int;
enum class E_RelicPool : int;
struct AbilityUsedData;
struct DialogEntryEventData;
struct DialogSequenceData;
struct TestInfo;

// All that the game remembers of the player of this slot: what lasts over all runs, and the whole
// state of the run that is under way. ProfileRecords.h lists it, ProfileSave.cpp saves it.
class Profile final : public engine::Component {
 public:
  using E_BoardState = RunRecord::E_BoardState;
  static constexpr int worldCount = std::tuple_size_v<PerWorld<bool>>;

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

  // --- The player ---
  bool isTesting() const { return _testInfo != nullptr; }
  const TestInfo* testInfo() const { return _testInfo; }
  void setTestDepth(int depth) { _testDepth = depth; }
  const std::string& playerGuid() const { return _player.guid; }
  std::uint32_t gameId() const { return _player.gameId; }
  std::uint32_t sessionId() const { return _player.sessionId; }
  std::uint32_t totalShotsFired() const { return _progress.totalShotsFired; }
  const std::string& playerDisplayName() const { return _player.displayName; }
  bool isPlayerNamed() const;
  void updatePlayerDisplayName(const std::string& newDisplayName,
                               const std::string& leaderboardDisplayName);
  std::string getProgressionUnlocksDisplayString() const;
  void setUnsupportedSaveVersionDetected() { _unsupportedSaveVersionDetected = true; }
  bool unsupportedSaveVersionDetected() const { return _unsupportedSaveVersionDetected; }
  // Told once each
  void setDailyUnlockPromptAlreadyViewed() { _player.displayed.dailyModeUnlock = true; }
  void setWeeklyUnockPromptAlreadyViewed() { _player.displayed.weeklyModeUnlock = true; }
  void setHeroDruidUnockPromptAlreadyViewed() { _player.displayed.heroDruidUnlock = true; }
  void setEncoreModeUnlockPromptAlreadyViewed() { _player.displayed.encoreModeUnlock = true; }
  void setUpdateNotesRead();
  bool wereUpdateNotesDisplayed() const;  // the first ones and those of the encores
  bool allUpdateNotesAlreadyViewed() const;
  const PlayerRecord::Displayed& displayed() const { return _player.displayed; }
  void setWaitingForAppleUserReviewPrompt(bool waits) { _waitsForReviewPrompt = waits; }
  void setWaitingForAppleNotificationPermPrompt(bool waits) { _waitsForNotificationPrompt = waits; }

  // --- Tutorials and unlocks ---
  bool hasCompletedFirstRunTutorial() const;
  void witnessTutorial(const std::string& id) { _progress.tutorials.witnessedIds.push_back(id); }
  bool hasWitnessedTutorial(const std::string& id) const;
  bool hasSeenRelicTutorial() const { return _progress.tutorials.hasSeenRelics; }
  void setRelicTutorialSeen() { _progress.tutorials.hasSeenRelics = true; }
  bool allHeroTutorialsCompleted() const;
  void DEBUG_skipTutorials(E_Hero hero);
  void DEBUG_skipAllTutorials();
  bool needsHeroTutorial(E_Hero hero) const;
  bool needsRandomStartingAbility(E_Hero hero) const { return !needsHeroTutorial(hero); }
  bool allPrerunTutorialsCompleteOrOverriden() const;
  void setFirstRunTutorialComplete();
  bool suppressPegTally() const { return _run.suppressPegTally; }
  void setSuppressPegTally(bool isActive) { _run.suppressPegTally = isActive; }
  bool suppressFinale() const {
    return _place.suppressFinale;
  }  // the board goes on without monsters
  void setSuppressFinale(bool isActive) { _place.suppressFinale = isActive; }
  bool hasCompletedFTUELevel() const { return _progress.hasCompletedFTUELevel; }
  bool hasUnlockedScarab() const { return _progress.unlocks.scarab; }
  void unlockScarab() { _progress.unlocks.scarab = true; }
  bool hasUnlockedRandomPotions() const { return _progress.unlocks.randomPotions; }
  void unlockRandomPotions() { _progress.unlocks.randomPotions = true; }
  bool hasUnlockedChaosRooms() const { return _progress.unlocks.chaosRooms; }
  void unlockChaosRooms() { _progress.unlocks.chaosRooms = true; }
  bool hasUnlockedDruid() const;  // once each of the other heroes has set out
  bool giftGiverEliteUnlocked() const { return _player.giftGiverEliteUnlocked; }
  void unlockGiftGiverEliteFight() { _player.giftGiverEliteUnlocked = true; }
  const std::array<bool, 5>& giftGiverWOWTrinketsUnlocked() const {
    return _progress.unlocks.giftGiverTrinkets;
  }
  void unlockGiftGiverWOWTrinkets(int index) {
    _progress.unlocks.giftGiverTrinkets.at(static_cast<std::size_t>(index)) = true;
  }
  void unlockBonusProperty(const std::string& id);
  bool isBonusPropertyUnlocked(const std::string& id) const;

  bool getEnemyAbilityLearned(const PegDefinition& monster) const;
  void setEnemyAbilityLearned(const PegDefinition& monster);

  // --- Relics ---
  bool isRelicActive(E_Relic relic) const;
  void setRelicActive(E_Relic relic, bool isActive);
  int getRelicCount() const { return static_cast<int>(_progress.relics.states.size()); }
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
  const std::vector<E_Relic>& getRelicsMasteredThisRun() const { return _run.relicsMastered; }
  void clearRelicsMasteredThisRun() { _run.relicsMastered.clear(); }

  // --- Encore ranks, 0 to 6 ---
  void setEncoreRankCompleted(int heroIndex, int rank);
  void setEncoreRankTopScore(int heroIndex, int rank, int score);
  const PerHero<EncoreRecord>& encoreRanks() const { return _progress.encore; }
  bool isFirstTimePlayingEncoreRank(int heroIndex, int rank) const;  // EH_COUNT: with any hero
  int getTotalEncoreRanksCompleted() const;
  int getHighestCompletedEncoreRank(E_Hero heroType) const;  // -1: none

  // --- The run ---
  void startNewRun(RunDetails::Made details);
  void startLoadedRun();
  void generateNewActMap();
  void beginBoard() { _run.roundIndex = 0; }  // a fresh one
  void finishLevel(MapRoom::E_Exit exitTaken);
  void finalizeRun(const PlayerInfoSnapshot& snapshot);
  bool readyForRunReview();  // true once in a world
  void witnessMidRunReview();
  bool hasKilledWorldBoss(int world) const { return _player.hasKilledWorldBoss.at(world); }
  bool hasEverKilledFinalBoss() const { return _player.hasKilledWorldBoss.back(); }
  bool getFirstTimeFinalBossKill() const { return _run.isFirstFinalBossKilled; }
  int runCount() const;  // with all heroes
  const PerHero<int>& classAttempts() const { return _progress.classAttempts; }
  const PlayerInfoSnapshot& lastRunSnapshot() const { return _lastRunSnapshot; }
  const std::vector<int>& runReviewPanelQualities() const { return _run.reviewPanelQualities; }
  int runReviewLastScore() const { return _run.reviewLastScore; }
  void setRunReviewData(std::vector<int> panelQualities);
  int boardsWithoutSkillUse() const { return _boardsWithoutSkillUse; }
  bool abilityButtonsSwapped() const { return _run.abilityButtonsSwapped; }
  void swapAbilityButtons() { _run.abilityButtonsSwapped = !_run.abilityButtonsSwapped; }
  bool hasActiveRun() const { return _progress.hasActiveRun; }
  const RunDetails* activeRunDetails() const { return _run.details.get(); }
  E_RunType activeRunType() const;
  bool activeRunHasSeedOverride() const;
  E_Hero heroType() const { return _run.heroType; }
  int loot() const { return _run.loot; }
  void modifyLoot(int delta);
  std::uint32_t duration() const { return _run.duration; }  // milliseconds
  void updateDuration(float seconds);
  std::uint32_t shotsFired() const { return _run.shotsFired; }
  const ItemDefinition* endOfRunTrinket() const { return _progress.endOfRunTrinket; }
  void setEndOfRunTrinket(const ItemDefinition* trinket) { _progress.endOfRunTrinket = trinket; }
  const std::vector<std::string>& seasonalEventTags() const { return _run.seasonalEventTags; }
  void addSeasonalEventTag(const std::string& tag) { _run.seasonalEventTags.push_back(tag); }

  // --- What chests offer ---
  const DropWeights& dropWeights() const { return _run.dropWeights; }
  const LastDrops& lastDrops() const { return _run.lastDrops; }
  void setLastItemDrop(const ItemInstance& item);
  void setLastAbilityDrop(const AbilityInstance& ability);
  // Offers left for gold, one after the other
  void incrementItemSoldStreak() { ++_run.itemSoldStreak; }
  void clearItemSoldStreak() { _run.itemSoldStreak = 0; }
  float getItemSoldStreakMultiplier() const;
  bool hasSavedLoot(int platform) const {
    return platform < static_cast<int>(_run.savedLoot.size());
  }
  const std::vector<LootData>& savedLoot() const { return _run.savedLoot; }
  void saveLoot(int platform, const LootObject& loot);
  void clearSavedLoot() { _run.savedLoot.clear(); }

  // --- Potions that tell what they do only when they are drunk ---
  const std::vector<const PegDefinition*>& randomPotionDefinitions() const {
    return _run.randomPotions;
  }
  const std::vector<const PegDefinition*>& randomPotionsLearned() const {
    return _run.randomPotionsLearned;
  }
  bool setRandomPotionLearned(const PegDefinition* definition);  // false: it was known
  const engine::Template* getModelPrefabForRandomPotion(const PegDefinition* definition) const;

  // --- Puzzles ---
  // The last one started counts once, however often it is played.
  void setDailyCompleted(int rewardPointsToAdd);
  void setWeeklyCompleted(int rewardPointsToAdd);
  void setWeeklyFailed(int rewardPointsToAdd);
  int endWeeklyChallenge(bool isVictory);  // the points that it brought
  const std::vector<int>& dailyCompletedIDs() const { return _progress.daily.completedIDs; }
  int weeklyLastStartedID() const { return _progress.weekly.lastStartedID; }
  bool wasCurrentDailyAlreadyCompleted() const;
  bool wasCurrentWeeklyAlreadyCompleted() const;
  bool wasCurrentWeeklyAlreadyFailed() const;
  bool isDailyCompleteByID(int id) const;
  bool isWeeklyCompletedByID(int id) const;
  bool isWeeklyAlreadyFailedByID(int id) const;
  int dailyLastViewedID() const { return _progress.daily.lastViewedID; }
  int weeklyLastViewedID() const { return _progress.weekly.lastViewedID; }
  void setLastDailyViewed(int id);  // never goes back
  void setLastWeeklyViewed(int id);
  int totalPuzzlePoints() const { return _player.puzzlePoints; }
  int totalPuzzlePointsDisplayed() const { return _player.puzzlePointsDisplayed; }
  void addToPuzzlePieceTotal(int amount) { _player.puzzlePoints += amount; }
  void addToDisplayedPuzzlePoints(int amount) { _player.puzzlePointsDisplayed += amount; }

  // --- The town: kept until the game ends ---
  ShopUnlockData& shopUnlockData(int shopIndex, int slotCount);

  // --- Rooms and boards ---
  MapState* mapState() { return _run.mapState ? &*_run.mapState : nullptr; }
  const MapState* mapState() const { return _run.mapState ? &*_run.mapState : nullptr; }
  int currentWorldIndex() const { return _place.worldIndex; }
  int currentWorldIndexModEndless() const { return _place.worldIndexModEndless; }
  int getCurrentDepth() const;
  int getCurrentLevelIndex() const { return mapState() ? mapState()->roomIndex() : 0; }
  int getCurrentRoundIndex() const { return _run.roundIndex; }  // -1 between boards
  bool hasActiveBoard() const { return _run.roundIndex >= 0; }
  E_BoardState currentBoardState() const { return _run.boardState; }
  void updateCurrentBoardState(E_BoardState state) { _run.boardState = state; }
  const std::string& lastNodeId() const { return _place.lastNodeId; }
  void setLastNodeId(const std::string& id) { _place.lastNodeId = id; }
  int lastBoardIndex() const { return _place.lastBoardIndex; }
  void setLastBoardIndex(int index) { _place.lastBoardIndex = index; }
  const std::string& lastBoardID() const { return _run.lastBoardID; }
  void setLastBoardID(const std::string& id) { _run.lastBoardID = id; }
  int lastBackgroundIndex() const { return _place.lastBackgroundIndex; }
  void setLastBackgroundIndex(int index) { _place.lastBackgroundIndex = index; }
  // Where the scarabs and imps of this board sit, by peg; -1: nowhere yet
  int savedScarabPerchIndex() const { return _run.scarabPerch; }
  const std::vector<int>& savedAdditionalScarabPerchIndexes() const {
    return _run.additionalScarabPerches;
  }
  void initializeNewAdditionalScarabPerch() { _run.additionalScarabPerches.push_back(-1); }
  const std::vector<int>& savedPotionImpPerchIndexes() const { return _run.potionImps.perches; }
  const std::vector<int>& savedPotionImpDrinkCounters() const { return _run.potionImps.drinks; }
  void initializeNewPotionImpPerch();
  void setScarabTargetIndex(int pegIndex, int scarabCountIndex);  // 0: the first scarab
  void setPotionImpTargetIndex(int pegIndex, int impCountIndex);
  void setPotionImpDrinkCounter(int count, int impCountIndex);
  void letScarabPerchesKnow() const;
  void cacheStartingPegDefinitions(const std::vector<const PegDefinition*>& startingPegs);
  const std::vector<std::string>& startingPegs() const { return _run.startingPegs; }  // their kinds
  std::vector<std::string>& usedBoardScenes() { return _run.usedBoardScenes; }
  float superbombTimer() const { return _run.superbombTimer; }
  void setBombTimer(float seconds) { _run.superbombTimer = seconds; }
  void addElitesToPriorityPool(std::string_view pegName);  // the first room that may hold it
  std::vector<const NodeDefinition*>& elitePriorityRooms() { return _run.elitePriorityRooms; }
  std::vector<const NodeDefinition*>& eliteRoomsFallbacksNotUsed() {
    return _run.eliteFallbacksLeft;
  }

  // --- Random: each derived generator takes one draw of the room's own ---
  static std::uint64_t getMapSeed(std::uint64_t gameSeed, int worldIndex);
  static std::uint64_t getRoomSeed(std::uint64_t mapSeed, engine::Vec2 roomPosition);
  std::shared_ptr<StatefulRandom> getRoomDerivedRandom();
  std::shared_ptr<StatefulRandom> getScarabDerivedRandom();
  // The same for all of a world, whenever they are asked for
  std::shared_ptr<StatefulRandom> getRunReviewWheelRandom() const;
  std::shared_ptr<StatefulRandom> getRunReviewRewardRandom() const;

  // --- Dialogs ---
  E_DialogCategory getNextDialogCategory();
  const DialogLists::List& allDialogs() const { return _run.dialogs.all; }
  const DialogLists::List& availableDialogs() const { return _run.dialogs.available; }
  const DialogLists::List& availableDialogsMinusRecentlySeen() const { return _run.dialogs.fresh; }
  const std::vector<std::string>& seenDialogs() const { return _run.seenDialogs; }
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

  void initRunFromRunDetails(RunDetails::Made details);
  void addRelicRules() const;
  void addSeasonalRules() const;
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
  void setDialogFilter(std::vector<DialogFilter>& filters, const DialogFilter& filter);
  void masterRelic(E_Relic relic);
  void markRelicMasteredByHero(E_Relic relic);
  void keepScore(const PlayerInfoSnapshot& snapshot);
  int heroIndex() const { return static_cast<int>(_run.heroType); }

  PlayerRecord _player;
  ProgressRecord _progress;
  RunRecord _run;
  PlaceRecord _place;

  // This session
  int _currentSlot = 0;
  std::vector<ShopUnlockData> _shopUnlockData;
  const TestInfo* _testInfo = nullptr;
  int _testDepth = -1;
  int _boardsWithoutSkillUse = 0;
  bool _isRunSaved = false;              // from then on it can be left and continued
  unsigned _derivedRoomRandomCount = 0;  // these name the generators
  unsigned _derivedScarabRandomCount = 0;
  PlayerInfoSnapshot _lastRunSnapshot;
  Subscriptions _events;
  bool _unsupportedSaveVersionDetected = false;
  bool _waitsForReviewPrompt = false;
  bool _waitsForNotificationPrompt = false;

  static engine::Ref<Profile> _singleton;
};

}  // namespace N_game
