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
struct TestInfo;
struct DialogEntryEventData;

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

  // --- The player ---
  bool isTesting() const { return _testInfo != nullptr; }
  const TestInfo* testInfo() const { return _testInfo; }
  void setTestDepth(int depth) { _testDepth = depth; }
  const std::string& playerDisplayName() const { return _player.displayName; }
  void updatePlayerDisplayName(const std::string& newDisplayName,
                               const std::string& leaderboardDisplayName);
  std::string getProgressionUnlocksDisplayString() const;
  void setUnsupportedSaveVersionDetected() { _unsupportedSaveVersionDetected = true; }
  bool unsupportedSaveVersionDetected() const { return _unsupportedSaveVersionDetected; }
  void setWaitingForAppleUserReviewPrompt(bool waits) { _waitsForReviewPrompt = waits; }
  void setWaitingForAppleNotificationPermPrompt(bool waits) { _waitsForNotificationPrompt = waits; }

  // --- Tutorials and unlocks ---
  bool hasCompletedFirstRunTutorial() const;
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
  bool hasUnlockedRandomPotions() const { return _progress.unlocks.randomPotions; }
  bool hasUnlockedChaosRooms() const { return _progress.unlocks.chaosRooms; }
  bool hasUnlockedDruid() const;  // once each of the other heroes has set out
  bool isBonusPropertyUnlocked(const std::string& name) const;
  bool giftGiverEliteUnlocked() const { return _player.giftGiverEliteUnlocked; }

  bool getEnemyAbilityLearned(const PegDefinition& monster) const;
  void setEnemyAbilityLearned(const PegDefinition& monster);

  // --- Relics and encore ranks ---
  bool isRelicActive(E_Relic relic) const;
  void setRelicActive(E_Relic relic, bool isActive);
  int getActiveRelicCount() const;
  void masterActiveRelics();
  E_Relic unlockNextRelic();  // INVALID when there is none left
  bool isFirstTimePlayingEncoreRank(int heroIndex, int rank) const;  // EH_COUNT: with any hero
  int getTotalEncoreRanksCompleted() const;

  // --- The run ---
  void startNewRun(RunDetails::Made details);
  void startLoadedRun();
  void generateNewActMap();
  void beginBoard() { _run.roundIndex = 0; }  // a fresh one
  void finishLevel(MapRoom::E_Exit exitTaken);
  void finalizeRun(const PlayerInfoSnapshot& snapshot);
  bool readyForRunReview();  // true once in a world
  void witnessMidRunReview();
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
  int runCount() const;  // with any hero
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
  const std::vector<int>& dailyCompletedIDs() const { return _progress.daily.completedIDs; }
  void setDailyCompleted(int rewardPointsToAdd);  // counts once for each day
  int weeklyLastStartedID() const { return _progress.weekly.lastStartedID; }
  bool wasCurrentDailyAlreadyCompleted() const;
  bool wasCurrentWeeklyAlreadyFailed() const;
  bool wasCurrentWeeklyAlreadyCompleted() const;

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
  void letScarabPerchesKnow() const;
  void cacheStartingPegDefinitions(const std::vector<const PegDefinition*>& startingPegs);
  std::vector<std::string>& usedBoardScenes() { return _run.usedBoardScenes; }
  std::vector<const NodeDefinition*>& elitePriorityRooms() { return _run.elitePriorityRooms; }
  std::vector<const NodeDefinition*>& eliteRoomsFallbacksNotUsed() {
    return _run.eliteFallbacksLeft;
  }

  // --- Random: each derived generator takes one draw of the room's own ---
  static std::uint64_t getMapSeed(std::uint64_t gameSeed, int worldIndex);
  static std::uint64_t getRoomSeed(std::uint64_t mapSeed, engine::Vec2 roomPosition);
  std::shared_ptr<StatefulRandom> getRoomDerivedRandom();
  std::shared_ptr<StatefulRandom> getScarabDerivedRandom();

  // --- Dialogs ---
  E_DialogCategory getNextDialogCategory();
  const std::vector<std::string>& seenDialogs() const { return _run.seenDialogs; }
  void trackDialogSeen(const std::string& id);
  void setRunDialogFilter(const DialogFilter& filter);
  void removeRunDialogFilter(const std::string& key);
  void setBoardDialogFilter(const std::string& key);  // until the board is left
  bool hasDialogFilter(const DialogFilter& filter) const;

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

  void initRunFromRunDetails(RunDetails::Made details);
  void initializeRngForRoom();
  void restoreRngForRoom(bool hasRoomState, bool hasScarabState);
  void updateWorldCycle();
  void finishWorld();
  void leaveBoard();
  void chooseRandomPotions();
  void ageDialogCooldowns();
  static void setDialogFilter(std::vector<DialogFilter>& filters, const DialogFilter& filter);
  int heroIndex() const { return static_cast<int>(_run.heroType); }

  PlayerRecord _player;
  ProgressRecord _progress;
  RunRecord _run;
  PlaceRecord _place;

  // This session
  int _currentSlot = 0;
  const TestInfo* _testInfo = nullptr;
  int _testDepth = -1;
  PlayerInfoSnapshot _lastRunSnapshot;
  Subscriptions _events;
  bool _unsupportedSaveVersionDetected = false;
  bool _waitsForReviewPrompt = false;
  bool _waitsForNotificationPrompt = false;

  static engine::Ref<Profile> _singleton;
};

}  // namespace N_game
