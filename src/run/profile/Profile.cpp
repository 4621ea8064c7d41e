#include "run/profile/Profile.h"

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/DoNotDestroyOnLoadManager.h"
#include "app/input/Control.h"
#include "app/random/MRandom.h"
#include "board/ObjectMan.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapParams.h"
#include "run/map/NodeDefinition.h"
#include "save/DuskbannerStorage.h"
#include "save/Meta.h"
#include "services/achievements/GameAchievements.h"
#include "services/platform/PlatformMan.h"

namespace N_game {
namespace {

using N_extensions::ListEx;

constexpr int testSlot = 999;
constexpr float defaultChanceForDialog = 100;
constexpr float noBombTicking = 9999;
constexpr int runsUntilDialogReturns = 4;

const std::vector<WeightedValue> dialogCategories = {{0, 1}, {0, 1}, {1, 1}, {2, 1}};

std::string makeGuid() {
  engine::Random& random = engine::services().random;
  char text[37];
  std::snprintf(text, sizeof(text), "%08x-%04x-4%03x-%04x-%04x%08x", random.next(),
                random.next() >> 16, random.next() >> 20, 0x8000 | random.next() >> 18,
                random.next() >> 16, random.next());
  return text;
}

}  // namespace

engine::Ref<Profile> Profile::_singleton;

void Profile::resetSingleton() {
  engine::SceneObject* object = nullptr;
  if (_singleton) {
    object = &_singleton->object();
    _singleton->unregisterEventListeners();
    _singleton->destroyNow();
  } else {
    object = &engine::SceneObject::make("Profile");
    DoNotDestroyOnLoadManager::add(*object);
  }
  _singleton = &object->add<Profile>();

  Meta& meta = *Meta::singleton();
  if (DuskbannerStorage::hasMeta()) {
    DuskbannerStorage::loadMeta();
  } else {
    meta.firstTimeInit(0);
  }
  _singleton->initialize(meta.lastProfileSlot());
  _singleton->registerEventListeners();
}

Profile& Profile::TESTinstantiateNewSingleton(const TestInfo& testInfo) {
  engine::SceneObject& object = engine::SceneObject::make("Profile");
  DoNotDestroyOnLoadManager::add(object);
  _singleton = &object.add<Profile>();
  _singleton->_testInfo = &testInfo;
  return *_singleton;
}

void Profile::initialize(int profileSlot) {
  _currentSlot = profileSlot;
  _playerGuid = makeGuid();
  _playerDisplayName = PlatformMan::singleton().getAccountDisplayName();
  _sessionId = 1;
  _hasActiveRun = false;
  resetProfileData();
  _profileDialogFilters.clear();
  _runDialogFilters.clear();
  onActiveDeviceChanged();
  _dialogCategoryBag.emplace(dialogCategories);
  _eliteFallbacksLeft = GameParams::getEliteRoomsFallback();
  _runReviewPanelQualities.assign(GameParams::definition().runReviewPanelCount, 0);
  _dropWeightAbility = GameParams::definition().dropWeightAbility;
  _dropWeightArmor = _dropWeightWeapon = GameParams::definition().dropWeightItem;
}

int Profile::getProfileSlot() const {
  if (GameParams::debugSaveSlot()) return GameParams::debugSaveSlot();
  return isTesting() ? testSlot : _currentSlot;
}

// --- Listening

void Profile::registerEventListeners() {
  Control::addActiveDeviceChangedListener(
      engine::Delegate<>::to<&Profile::onActiveDeviceChanged>(this));
  _events.join<&Profile::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
  _events.join<&Profile::onDialogEntry>(E_GameEvent::EGE_DialogEntryEvent, this);
  _events.join<&Profile::onHeroLaunchStarted>(E_GameEvent::EGE_HeroLaunchStarted, this);
}

void Profile::unregisterEventListeners() {
  Control::removeActiveDeviceChangedListener(
      engine::Delegate<>::to<&Profile::onActiveDeviceChanged>(this));
  _events.leave();
}

void Profile::onActiveDeviceChanged() {
  setDialogFilter(_profileDialogFilters, {DialogFilterKeys::ActiveControlDevice,
                                          engine::enumName(Control::getLastActiveDevice())});
}

void Profile::onRoundBeginning() { ++_currentRoundIndex; }

void Profile::onDialogEntry(const DialogEntryEventData& entry) {
  const std::string& event = entry.eventID;
  if (event == "SpawnPracticeBoard" || event == "RemoveSkillOnlyEnemy") {
    _suppressPegTally = _suppressFinale = false;
  }
}

void Profile::onHeroLaunchStarted() {
  ++_shotsFired;
  ++_totalShotsFired;
}

// --- Forgetting

void Profile::resetProfileData() {
  _hasActiveRun = false;
  _activeRunDetails.reset();
  _witnessedTutorialIds.clear();
  _hasCompletedFirstRunTutorial = _hasSeenRelicTutorial = false;
  _hasCompletedFirstRunAsClass = {};
  _hasUnlockedScarab = _hasUnlockedRandomPotions = _hasUnlockedChaosRooms = false;
  _hasCompletedFTUELevel = false;
  _classAttempts = {};
  _enemyAbilitiesLearned.clear();
  _profileDialogFilters.clear();
  _endOfRunTrinket = nullptr;
  _totalShotsFired = 0;
  _relicUnlockStates = {};
  _relicUnlockStates[0] = E_RelicState::Unlocked;
  _relicActiveStates = {};
  _relicsMasteredPerHero = {};
  _hasTriedDailyPuzzle = _hasTriedWeeklyChallenge = false;
  _dailyLastStartedID = _weeklyLastStartedID = neverStarted;
  _dailyLastViewedID = _weeklyLastViewedID = -1;
  _dailyCompletedIDs.clear();
  _weeklyDiedIDs.clear();
  _weeklyCompletedIDs.clear();
  _unlockedBonusProperties.clear();
  _giftGiverWOWTrinketsUnlocked = {};
  _encoreRanksCompletedPerHero = {};
  _encoreRankTopScoresPerHero = {};
  _itemSoldStreak = 0;
  _seasonalEventTags.clear();
}

void Profile::resetRunData() {
  // A first run that was broken off begins again from its tutorials.
  if (!_hasCompletedFirstRunTutorial) {
    _hasActiveRun = false;
    _witnessedTutorialIds.clear();
  }
  if (_heroType != E_Hero::EH_INVALID && !_hasCompletedFirstRunAsClass[heroIndex()] &&
      activeRunType() == E_RunType::Normal) {
    _hasActiveRun = false;
    _classAttempts[heroIndex()] = 0;
  }

  _activeRunDetails.reset();
  _loot = 0;
  _currentBoardState = E_BoardState::Normal;
  _heroType = E_Hero::EH_INVALID;
  _abilityButtonsSwapped = false;
  _currentRoundIndex = -1;
  _runReviewSeen = false;
  if (_dialogCategoryBag) _dialogCategoryBag->reset();
  _boardDialogFilterKeys.clear();
  _runDialogFilters.clear();
  _seenDialogs.clear();
  _elitePriorityRooms.clear();
  _eliteFallbacksLeft = GameParams::getEliteRoomsFallback();
  _usedBoardScenes.clear();
  _runReviewPanelQualities.assign(GameParams::definition().runReviewPanelCount, 0);
  _runReviewLastScore = 0;
  _dropWeightAbility = GameParams::definition().dropWeightAbility;
  _dropWeightArmor = _dropWeightWeapon = GameParams::definition().dropWeightItem;
  _shotsFired = _duration = 0;
  _lastBoardID.clear();
  _suppressPegTally = false;
  _savedScarabPerchIndex = -1;
  _scarabPerches.clear();
  _impPerches.clear();
  _impDrinks.clear();
  _itemSoldStreak = 0;
  _seasonalEventTags.clear();
  _mapState.reset();
  _superbombTimer = noBombTicking;
}

void Profile::clearHasActiveRun() {
  _hasActiveRun = false;
  _activeRunDetails.reset();
}

// --- The player

void Profile::updatePlayerDisplayName(const std::string& newDisplayName, const std::string&) {
  if (!newDisplayName.empty()) _playerDisplayName = newDisplayName;
}

bool Profile::hasUnlockedDruid() const {
  return std::all_of(_classAttempts.begin(), _classAttempts.begin() + 3,
                     [](int attempts) { return attempts > 0; });
}

std::string Profile::getProgressionUnlocksDisplayString() const {
  constexpr auto gap = "     ";
  const auto countRelics = [&](E_RelicState state) {
    return std::to_string(std::count(_relicUnlockStates.begin(), _relicUnlockStates.end(), state));
  };
  std::string text;
  if (_hasUnlockedScarab) text += "<q=scarab> ";
  if (_hasUnlockedRandomPotions) text += "<q=unstable> ";
  if (_hasUnlockedChaosRooms) text += "<q=chaos>";
  if (!text.empty()) text += gap;
  return text + "<q=rose> " + std::to_string(getTotalEncoreRanksCompleted()) + gap +
         "<q=relic-unlocked> " + countRelics(E_RelicState::Unlocked) + gap + "<q=relic-mastered> " +
         countRelics(E_RelicState::Mastered);
}

bool Profile::hasCompletedFirstRunTutorial() const {
  return isTesting() || _hasCompletedFirstRunTutorial;
}

bool Profile::needsHeroTutorial(E_Hero hero) const {
  const int index = static_cast<int>(hero);
  return !_hasCompletedFirstRunTutorial || index < 0 || index >= heroCount ||
         !_hasCompletedFirstRunAsClass[index];
}

bool Profile::allPrerunTutorialsCompleteOrOverriden() const {
  return !needsHeroTutorial(_heroType) || activeRunType() != E_RunType::Normal;
}

void Profile::setFirstRunTutorialComplete() {
  _hasCompletedFirstRunTutorial = true;
  _hasCompletedFirstRunAsClass[heroIndex()] = true;
  _suppressPegTally = false;
  if (HeroState* hero = ObjectMan::getHeroState()) {
    hero->modifyXp(-hero->xp(), E_Source::ES_GameInit, -1);
  }
  modifyLoot(-_loot);
  GameAchievements::onTutorialComplete();
}

// --- Relics and encore ranks

void Profile::setRelicActive(E_Relic relic, bool isActive) {
  _relicActiveStates[static_cast<int>(relic)] = isActive;
}

int Profile::getActiveRelicCount() const {
  return static_cast<int>(std::count(_relicActiveStates.begin(), _relicActiveStates.end(), true));
}

void Profile::masterActiveRelics() {
  for (int relic = 0; relic < relicCount; ++relic) {
    if (!_relicActiveStates[relic]) continue;
    _relicUnlockStates[relic] = E_RelicState::Mastered;
    _relicsMasteredPerHero[heroIndex()][relic] = true;
  }
}

E_Relic Profile::unlockNextRelic() {
  const auto locked =
      std::find(_relicUnlockStates.begin(), _relicUnlockStates.end(), E_RelicState::Locked);
  if (locked == _relicUnlockStates.end()) return E_Relic::INVALID;
  *locked = E_RelicState::Unlocked;
  return static_cast<E_Relic>(locked - _relicUnlockStates.begin());
}

bool Profile::isFirstTimePlayingEncoreRank(int heroIndex, int rank) const {
  if (heroIndex < heroCount) return _encoreRankTopScoresPerHero[heroIndex][rank] < 1;
  return std::all_of(_encoreRankTopScoresPerHero.begin(), _encoreRankTopScoresPerHero.end(),
                     [&](const auto& scores) { return scores[rank] < 1; });
}

// The first rank of each hero is the plain game and earns no rose.
int Profile::getTotalEncoreRanksCompleted() const {
  int count = 0;
  for (const auto& ranks : _encoreRanksCompletedPerHero) {
    count += static_cast<int>(std::count(ranks.begin() + 1, ranks.end(), true));
  }
  return count;
}

void Profile::setDailyCompleted(int rewardPointsToAdd) {
  if (!_hasTriedDailyPuzzle || ListEx::Contains(_dailyCompletedIDs, _dailyLastStartedID)) return;
  _dailyCompletedIDs.push_back(_dailyLastStartedID);
  _totalPuzzlePoints += rewardPointsToAdd;
}

bool Profile::wasCurrentWeeklyAlreadyFailed() const {
  return _hasTriedWeeklyChallenge && ListEx::Contains(_weeklyDiedIDs, _weeklyLastStartedID);
}

bool Profile::wasCurrentWeeklyAlreadyCompleted() const {
  return _hasTriedWeeklyChallenge && ListEx::Contains(_weeklyCompletedIDs, _weeklyLastStartedID);
}

// --- Random

std::uint64_t Profile::getMapSeed(std::uint64_t gameSeed, int worldIndex) {
  return gameSeed ^ static_cast<std::uint64_t>(static_cast<std::int64_t>(worldIndex));
}

std::uint64_t Profile::getRoomSeed(std::uint64_t mapSeed, engine::Vec2 roomPosition) {
  const auto widened = [](float coordinate, int shift) {
    const auto shifted = static_cast<std::uint32_t>(static_cast<int>(coordinate)) << shift;
    return static_cast<std::uint64_t>(
        static_cast<std::int64_t>(static_cast<std::int32_t>(shifted)));
  };
  return mapSeed ^ widened(roomPosition.x, 16) ^ widened(roomPosition.y, 8);
}

void Profile::initializeRngForRoom() {
  auto room = std::make_shared<MRandom>(
      getRoomSeed(getMapSeed(_gameSeed, _currentWorldIndex), _mapState->currentPosition()));
  room->SetDebugId("Room");
  auto scarab = std::make_shared<MRandom>(room->Next());
  scarab->SetDebugId("Scarab");
  _roomRandom = room;
  _scarabRandom = scarab;
}

std::shared_ptr<StatefulRandom> Profile::getRoomDerivedRandom() {
  auto derived = std::make_shared<MRandom>(_roomRandom->Next());
  derived->SetDebugId("RoomDerived");
  return derived;
}

std::shared_ptr<StatefulRandom> Profile::getScarabDerivedRandom() {
  auto derived = std::make_shared<MRandom>(_scarabRandom->Next());
  derived->SetDebugId("ScarabDerived");
  return derived;
}

void Profile::initializeNewPotionImpPerch() {
  _impPerches.push_back(-1);
  _impDrinks.push_back(0);
}

// --- Dialogs

E_DialogCategory Profile::getNextDialogCategory() {
  const bool isPlain = activeRunType() == E_RunType::Normal && !activeRunHasSeedOverride();
  if (isPlain) return static_cast<E_DialogCategory>(_dialogCategoryBag->getNext());
  const int count = static_cast<int>(dialogCategories.size());
  return static_cast<E_DialogCategory>(
      dialogCategories[getRoomDerivedRandom()->Range(0, count)].value);
}

void Profile::trackDialogSeen(const std::string& id) {
  _chanceForDialogue = defaultChanceForDialog;
  _seenDialogs.push_back(id);
  const auto known =
      std::find_if(_dialogsOnProfileCooldown.begin(), _dialogsOnProfileCooldown.end(),
                   [&](const DialogRecentlySeen& entry) { return entry.id == id; });
  if (known == _dialogsOnProfileCooldown.end()) {
    _dialogsOnProfileCooldown.push_back({id, 0});
  } else {
    known->runsSinceLastSeen = 0;
  }
}

void Profile::ageDialogCooldowns() {
  for (DialogRecentlySeen& entry : _dialogsOnProfileCooldown) ++entry.runsSinceLastSeen;
  std::erase_if(_dialogsOnProfileCooldown, [](const DialogRecentlySeen& entry) {
    return entry.runsSinceLastSeen >= runsUntilDialogReturns;
  });
}

void Profile::setDialogFilter(std::vector<DialogFilter>& filters, const DialogFilter& filter) {
  const DialogFilter normalized = filter.normalized();
  std::erase_if(filters, [&](const DialogFilter& old) { return old.key == normalized.key; });
  filters.push_back(normalized);
}

void Profile::setRunDialogFilter(const DialogFilter& filter) {
  setDialogFilter(_runDialogFilters, filter);
}

bool Profile::hasDialogFilter(const DialogFilter& filter) const {
  const DialogFilter normalized = filter.normalized();
  return ListEx::Contains(_profileDialogFilters, normalized) ||
         ListEx::Contains(_runDialogFilters, normalized);
}

}  // namespace N_game
