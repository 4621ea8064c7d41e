#pragma once

#include <array>
#include <optional>

#include "app/events/Subscriptions.h"
#include "app/random/WeightedRandomBag.h"
#include "engine/objects/Component.h"
#include "heroes/E_Hero.h"
#include "run/dialogs/DialogFilter.h"
#include "run/map/MapState.h"
#include "run/profile/E_Relic.h"
#include "run/profile/RunDetails.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_saveData {
struct DialogFilterSaveData;
struct ProfileSaveData;
struct RunSaveData;
}  // namespace N_saveData

namespace N_game {

class NodeDefinition;
enum class E_DialogCategory : int;
struct TestInfo;
struct DialogEntryEventData;

// All that the game remembers of the player of this slot: what lasts over all runs, and the whole
// state of the run that is under way. Saved by ProfileSave.cpp.
class Profile final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_BoardState, int, INVALID = -1, Normal, PresentingExits, COUNT)

  static constexpr int heroCount = 4;
  static constexpr int worldCount = 3;
  static constexpr int relicCount = 24;
  static constexpr int encoreRankCount = 7;
  static constexpr int giftCount = 5;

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
  const std::string& playerDisplayName() const { return _playerDisplayName; }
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
  bool suppressPegTally() const { return _suppressPegTally; }
  void setSuppressPegTally(bool isActive) { _suppressPegTally = isActive; }
  bool suppressFinale() const { return _suppressFinale; }  // the board goes on without monsters
  void setSuppressFinale(bool isActive) { _suppressFinale = isActive; }
  bool hasCompletedFTUELevel() const { return _hasCompletedFTUELevel; }
  bool hasUnlockedScarab() const { return _hasUnlockedScarab; }
  bool hasUnlockedRandomPotions() const { return _hasUnlockedRandomPotions; }
  bool hasUnlockedDruid() const;  // once each of the other heroes has set out
  bool giftGiverEliteUnlocked() const { return _giftGiverEliteUnlocked; }

  // --- Relics and encore ranks ---
  bool isRelicActive(E_Relic relic) const { return _relicActiveStates[static_cast<int>(relic)]; }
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
  void finishLevel(MapRoom::E_Exit exitTaken);
  void finalizeRun(const PlayerInfoSnapshot& snapshot);
  bool readyForRunReview();  // true once in a world
  void witnessMidRunReview();
  bool hasActiveRun() const { return _hasActiveRun; }
  const RunDetails* activeRunDetails() const { return _activeRunDetails.get(); }
  E_RunType activeRunType() const;
  bool activeRunHasSeedOverride() const;
  E_Hero heroType() const { return _heroType; }
  int loot() const { return _loot; }
  void modifyLoot(int delta);
  std::uint32_t duration() const { return _duration; }  // milliseconds
  void updateDuration(float seconds);
  std::uint32_t shotsFired() const { return _shotsFired; }
  const ItemDefinition* endOfRunTrinket() const { return _endOfRunTrinket; }
  void setEndOfRunTrinket(const ItemDefinition* trinket) { _endOfRunTrinket = trinket; }
  const std::vector<std::string>& seasonalEventTags() const { return _seasonalEventTags; }
  void addSeasonalEventTag(const std::string& tag) { _seasonalEventTags.push_back(tag); }

  // --- Puzzles ---
  const std::vector<int>& dailyCompletedIDs() const { return _dailyCompletedIDs; }
  void setDailyCompleted(int rewardPointsToAdd);  // counts once for each day
  int weeklyLastStartedID() const { return _weeklyLastStartedID; }
  bool wasCurrentWeeklyAlreadyFailed() const;
  bool wasCurrentWeeklyAlreadyCompleted() const;

  // --- Rooms and boards ---
  MapState* mapState() { return _mapState ? &*_mapState : nullptr; }
  const MapState* mapState() const { return _mapState ? &*_mapState : nullptr; }
  int currentWorldIndex() const { return _currentWorldIndex; }
  int currentWorldIndexModEndless() const { return _currentWorldIndexModEndless; }
  int getCurrentDepth() const;
  int getCurrentLevelIndex() const { return _mapState ? _mapState->roomIndex() : 0; }
  int getCurrentRoundIndex() const { return _currentRoundIndex; }  // -1 between boards
  bool hasActiveBoard() const { return _currentRoundIndex >= 0; }
  E_BoardState currentBoardState() const { return _currentBoardState; }
  void updateCurrentBoardState(E_BoardState state) { _currentBoardState = state; }
  const std::string& lastNodeId() const { return _lastNodeId; }
  void setLastNodeId(const std::string& id) { _lastNodeId = id; }
  int lastBoardIndex() const { return _lastBoardIndex; }
  void setLastBoardIndex(int index) { _lastBoardIndex = index; }
  const std::string& lastBoardID() const { return _lastBoardID; }
  void setLastBoardID(const std::string& id) { _lastBoardID = id; }
  int lastBackgroundIndex() const { return _lastBackgroundIndex; }
  void setLastBackgroundIndex(int index) { _lastBackgroundIndex = index; }
  // Where the scarabs and imps of this board sit, by peg; -1: nowhere yet
  int savedScarabPerchIndex() const { return _savedScarabPerchIndex; }
  const std::vector<int>& savedAdditionalScarabPerchIndexes() const { return _scarabPerches; }
  void initializeNewAdditionalScarabPerch() { _scarabPerches.push_back(-1); }
  const std::vector<int>& savedPotionImpPerchIndexes() const { return _impPerches; }
  const std::vector<int>& savedPotionImpDrinkCounters() const { return _impDrinks; }
  void initializeNewPotionImpPerch();
  std::vector<std::string>& usedBoardScenes() { return _usedBoardScenes; }
  std::vector<const NodeDefinition*>& elitePriorityRooms() { return _elitePriorityRooms; }
  std::vector<const NodeDefinition*>& eliteRoomsFallbacksNotUsed() { return _eliteFallbacksLeft; }

  // --- Random: each derived generator takes one draw of the room's own ---
  static std::uint64_t getMapSeed(std::uint64_t gameSeed, int worldIndex);
  static std::uint64_t getRoomSeed(std::uint64_t mapSeed, engine::Vec2 roomPosition);
  std::shared_ptr<StatefulRandom> getRoomDerivedRandom();
  std::shared_ptr<StatefulRandom> getScarabDerivedRandom();

  // --- Dialogs ---
  E_DialogCategory getNextDialogCategory();
  const std::vector<std::string>& seenDialogs() const { return _seenDialogs; }
  void trackDialogSeen(const std::string& id);
  void setRunDialogFilter(const DialogFilter& filter);
  bool hasDialogFilter(const DialogFilter& filter) const;

  // --- Saving ---
  flatbuffers::Offset<N_saveData::ProfileSaveData> serializeProfileData(
      flatbuffers::FlatBufferBuilder& builder) const;
  flatbuffers::Offset<N_saveData::RunSaveData> serializeRunData(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserializeProfileData(const N_saveData::ProfileSaveData* saved);
  void deserializeRunData(const N_saveData::RunSaveData* saved);  // throws when it is broken

 private:
  struct DialogRecentlySeen {
    std::string id;
    int runsSinceLastSeen = 0;
  };
  static constexpr int neverStarted = 2147483647;

  void onActiveDeviceChanged();
  void onRoundBeginning();
  void onDialogEntry(const DialogEntryEventData& entry);
  void onHeroLaunchStarted();

  void initRunFromRunDetails(RunDetails::Made details);
  void initializeRngForRoom();
  void updateWorldCycle();
  void finishWorld();
  void leaveBoard();
  void ageDialogCooldowns();
  static void setDialogFilter(std::vector<DialogFilter>& filters, const DialogFilter& filter);
  int heroIndex() const { return static_cast<int>(_heroType); }

  // What lasts
  const TestInfo* _testInfo = nullptr;
  int _testDepth = -1;
  int _currentSlot = 0;
  std::string _playerGuid;
  std::string _playerDisplayName;
  std::uint32_t _gameId = 0;
  std::uint32_t _sessionId = 1;
  bool _hasActiveRun = false;
  std::vector<std::string> _witnessedTutorialIds;
  bool _hasCompletedFirstRunTutorial = false;
  std::array<bool, heroCount> _hasCompletedFirstRunAsClass{};
  bool _hasSeenRelicTutorial = false;
  bool _hasUnlockedScarab = false;
  bool _hasUnlockedRandomPotions = false;
  bool _hasUnlockedChaosRooms = false;
  bool _hasCompletedFTUELevel = false;
  std::array<bool, worldCount> _hasKilledWorldBoss{};
  std::array<bool, worldCount> _hasReachedWorldMidRunReview{};
  std::array<int, heroCount> _classAttempts{};
  std::vector<std::string> _enemyAbilitiesLearned;
  std::vector<DialogFilter> _profileDialogFilters;
  std::vector<DialogRecentlySeen> _dialogsOnProfileCooldown;
  const ItemDefinition* _endOfRunTrinket = nullptr;
  std::uint32_t _totalShotsFired = 0;
  std::array<E_RelicState, relicCount> _relicUnlockStates{};
  std::array<bool, relicCount> _relicActiveStates{};
  std::array<std::array<bool, relicCount>, heroCount> _relicsMasteredPerHero{};
  bool _hasTriedDailyPuzzle = false;
  int _dailyLastStartedID = neverStarted;
  std::vector<int> _dailyCompletedIDs;
  int _dailyLastViewedID = -1;
  bool _hasTriedWeeklyChallenge = false;
  int _weeklyLastStartedID = neverStarted;
  std::vector<int> _weeklyDiedIDs;
  std::vector<int> _weeklyCompletedIDs;
  int _weeklyLastViewedID = -1;
  int _totalPuzzlePoints = 0;
  int _totalPuzzlePointsDisplayed = 0;
  bool _alreadyDisplayedUpdateNotesUI = false;
  bool _alreadyDisplayedUpdateNotesUI_1_2 = false;
  bool _alreadyDisplayedUpdateNotesUI_1_3 = false;
  bool _alreadyDisplayedUpdateNotesUI_Encore = false;
  bool _hasDisplayedDailyModeUnlockPrompt = false;
  bool _hasDisplayedWeeklyModeUnlockPrompt = false;
  bool _hasDisplayedHeroDruidUnlockPrompt = false;
  bool _hasDisplayedEncoreModeUnlockPrompt = false;
  std::vector<std::string> _unlockedBonusProperties;
  bool _giftGiverEliteUnlocked = false;
  std::array<bool, giftCount> _giftGiverWOWTrinketsUnlocked{};
  std::array<std::array<bool, encoreRankCount>, heroCount> _encoreRanksCompletedPerHero{};
  std::array<std::array<int, encoreRankCount>, heroCount> _encoreRankTopScoresPerHero{};
  PlayerInfoSnapshot _lastRunSnapshot;

  // The run
  RunDetails::Made _activeRunDetails;
  E_Hero _heroType = E_Hero::EH_Warrior;
  std::uint64_t _gameSeed = 1;
  std::shared_ptr<StatefulRandom> _roomRandom;
  std::shared_ptr<StatefulRandom> _scarabRandom;
  int _loot = 0;
  bool _abilityButtonsSwapped = false;
  bool _suppressPegTally = false;
  bool _suppressFinale = false;
  std::uint32_t _shotsFired = 0;
  std::uint32_t _duration = 0;
  std::optional<MapState> _mapState;
  int _currentWorldIndex = 0;
  int _currentWorldIndexModEndless = 0;
  bool _runReviewSeen = false;
  std::vector<int> _runReviewPanelQualities;
  int _runReviewLastScore = 0;
  std::string _lastNodeId;
  int _lastBoardIndex = 0;
  std::string _lastBoardID;
  int _lastBackgroundIndex = 0;
  std::vector<std::string> _usedBoardScenes;
  std::vector<const NodeDefinition*> _elitePriorityRooms;
  std::vector<const NodeDefinition*> _eliteFallbacksLeft;
  E_BoardState _currentBoardState = E_BoardState::Normal;
  int _currentRoundIndex = 0;
  float _chanceForDialogue = 0;
  std::vector<std::string> _boardDialogFilterKeys;
  std::vector<DialogFilter> _runDialogFilters;
  std::optional<WeightedRandomBag> _dialogCategoryBag;
  std::vector<std::string> _seenDialogs;
  int _dropWeightArmor = 0;
  int _dropWeightWeapon = 0;
  int _dropWeightAbility = 0;
  std::uint32_t _itemSoldStreak = 0;
  std::vector<std::string> _seasonalEventTags;
  int _savedScarabPerchIndex = -1;
  std::vector<int> _scarabPerches;  // of the additional ones
  std::vector<int> _impPerches;
  std::vector<int> _impDrinks;
  float _superbombTimer = 0;

  // This session
  Subscriptions _events;
  bool _unsupportedSaveVersionDetected = false;
  bool _waitsForReviewPrompt = false;
  bool _waitsForNotificationPrompt = false;

  static engine::Ref<Profile> _singleton;
};

}  // namespace N_game
