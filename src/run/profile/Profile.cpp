#include "run/profile/Profile.h"

#include "app/ListEx.h"
#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/DoNotDestroyOnLoadManager.h"
#include "app/input/Control.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityEvents.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/dialogs/DialogEvents.h"
#include "run/profile/ProfileRecords.h"
#include "save/DuskbannerStorage.h"
#include "save/Meta.h"
#include "services/achievements/GameAchievements.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"
#include "services/platform/GPGHelper.h"
#include "services/platform/PlatformMan.h"
#include "services/platform/PlayFabMan.h"

namespace N_game {
namespace {

using N_extensions::ListEx;

constexpr int testSlot = 999;

std::string makeGuid() {
  engine::Random& random = engine::services().random;
  char text[37];
  std::snprintf(text, sizeof(text), "%08x-%04x-4%03x-%04x-%04x%08x", random.next(),
                random.next() >> 16, random.next() >> 20, 0x8000 | random.next() >> 18,
                random.next() >> 16, random.next());
  return text;
}

}  // namespace

struct Profile::Records {
  PlayerRecord player;
  ProgressRecord progress;
  RunRecord run;
  PlaceRecord place;
};

engine::Ref<Profile> Profile::_singleton;

Profile::Profile()
    : _records(std::make_unique<Records>()),
      _player(_records->player),
      _progress(_records->progress),
      _run(_records->run),
      _place(_records->place),
      _lastRunSnapshot(std::make_unique<PlayerInfoSnapshot>()) {}
Profile::~Profile() = default;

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
  _isSaveOwner = false;
  _player = {.guid = makeGuid(), .displayName = PlatformMan::singleton().getAccountDisplayName()};
  _progress = {};
  _run = RunRecord::empty();
  _run.heroType = E_Hero::EH_Warrior;  // as on a board, until the title resets the run
  _run.roundIndex = 0;
  _place = {};
  onActiveDeviceChanged();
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
  _events.join<&Profile::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed, this);
}

void Profile::unregisterEventListeners() {
  Control::removeActiveDeviceChangedListener(
      engine::Delegate<>::to<&Profile::onActiveDeviceChanged>(this));
  _events.leave();
}

void Profile::onActiveDeviceChanged() {
  setDialogFilter(_progress.dialogFilters, {DialogFilterKeys::ActiveControlDevice,
                                            engine::enumName(Control::getLastActiveDevice())});
}

void Profile::onRoundBeginning() { ++_run.roundIndex; }

void Profile::onDialogEntry(const DialogEntryEventData& entry) {
  const std::string& event = entry.eventID;
  if (event == "SpawnPracticeBoard" || event == "RemoveSkillOnlyEnemy") {
    _run.suppressPegTally = _place.suppressFinale = false;
  }
}

void Profile::onHeroLaunchStarted() {
  ++_run.shotsFired;
  ++_progress.totalShotsFired;
}

void Profile::onAbilityUsed(const AbilityUsedData& use) {
  if (!use.user || use.user != ObjectMan::getHeroActor()) return;
  _run.isSkillUsedOnBoard = true;
  _boardsWithoutSkillUse = 0;
}

// --- Forgetting

void Profile::resetProfileData() {
  _progress = {};
  _run.details.reset();
  _run.relicsMastered.clear();
  _run.isFirstFinalBossKilled = false;
  _run.seasonalEventTags.clear();
  _run.itemSoldStreak = 0;
}

void Profile::resetRunData() {
  if (!_isRunSaved) {  // left before its first board began
    _progress.hasActiveRun = false;
    // The trinket from the last wheel was meant for a whole run: the next one has it again.
    if (isNormalRun()) setEndOfRunTrinket(_run.details->startingHeroLoadout().trinket);
  }
  TutorialRecord& tutorials = _progress.tutorials;
  // A first run that was broken off begins again from its tutorials.
  if (!tutorials.hasCompletedFirstRun) {
    _progress.hasActiveRun = false;
    tutorials.witnessedIds.clear();
  }
  if (_run.heroType != E_Hero::EH_INVALID && !tutorials.hasCompletedFirstRunAs[heroIndex()] &&
      isNormalRun()) {
    _progress.hasActiveRun = false;
    _progress.classAttempts[heroIndex()] = 0;
  }
  _run = RunRecord::empty();
  if (GameParams::isDemoMode()) {  // the next visitor has seen none of it
    tutorials.witnessedIds.clear();
    _progress.enemyAbilitiesLearned.clear();
  }
}

void Profile::clearHasActiveRun() {
  _progress.hasActiveRun = false;
  _run.details.reset();
}

// --- The player

void Profile::updatePlayerDisplayName(const std::string& newDisplayName,
                                      const std::string& leaderboardDisplayName) {
  if (newDisplayName.empty()) return;
  _player.displayName = newDisplayName;
  PlayFabMan::singleton().trySubmitPlayerName(leaderboardDisplayName);
}

bool Profile::isPlayerNamed() const {
  return !_player.displayName.empty() && _player.displayName != GPGHelper::nobody;
}

bool Profile::hasUnlockedDruid() const {
  const PerHero<int>& attempts = _progress.classAttempts;
  return std::all_of(attempts.begin(), attempts.begin() + 3, [](int count) { return count > 0; });
}

const std::string& Profile::playerGuid() const { return _player.guid; }
std::uint32_t Profile::gameId() const { return _player.gameId; }
std::uint32_t Profile::sessionId() const { return _player.sessionId; }
std::uint32_t Profile::totalShotsFired() const { return _progress.totalShotsFired; }
const std::string& Profile::playerDisplayName() const { return _player.displayName; }
void Profile::setDailyUnlockPromptAlreadyViewed() { _player.displayed.dailyModeUnlock = true; }
void Profile::setWeeklyUnockPromptAlreadyViewed() { _player.displayed.weeklyModeUnlock = true; }
void Profile::setHeroDruidUnockPromptAlreadyViewed() { _player.displayed.heroDruidUnlock = true; }
void Profile::setEncoreModeUnlockPromptAlreadyViewed() {
  _player.displayed.encoreModeUnlock = true;
}
void Profile::witnessTutorial(const std::string& id) {
  _progress.tutorials.witnessedIds.push_back(id);
}
bool Profile::hasSeenRelicTutorial() const { return _progress.tutorials.hasSeenRelics; }
void Profile::setRelicTutorialSeen() { _progress.tutorials.hasSeenRelics = true; }
bool Profile::suppressPegTally() const { return _run.suppressPegTally; }
void Profile::setSuppressPegTally(bool isActive) { _run.suppressPegTally = isActive; }
bool Profile::suppressFinale() const { return _place.suppressFinale; }
void Profile::setSuppressFinale(bool isActive) { _place.suppressFinale = isActive; }
bool Profile::hasCompletedFTUELevel() const { return _progress.hasCompletedFTUELevel; }
bool Profile::hasUnlockedScarab() const { return _progress.unlocks.scarab; }
void Profile::unlockScarab() { _progress.unlocks.scarab = true; }
bool Profile::hasUnlockedRandomPotions() const { return _progress.unlocks.randomPotions; }
void Profile::unlockRandomPotions() { _progress.unlocks.randomPotions = true; }
bool Profile::hasUnlockedChaosRooms() const { return _progress.unlocks.chaosRooms; }
void Profile::unlockChaosRooms() { _progress.unlocks.chaosRooms = true; }
bool Profile::giftGiverEliteUnlocked() const { return _player.giftGiverEliteUnlocked; }
void Profile::unlockGiftGiverEliteFight() { _player.giftGiverEliteUnlocked = true; }
const std::array<bool, 5>& Profile::giftGiverWOWTrinketsUnlocked() const {
  return _progress.unlocks.giftGiverTrinkets;
}
void Profile::unlockGiftGiverWOWTrinkets(int index) {
  _progress.unlocks.giftGiverTrinkets.at(static_cast<std::size_t>(index)) = true;
}

std::string Profile::getProgressionUnlocksDisplayString() const {
  constexpr auto gap = "     ";
  const UnlockRecord& unlocks = _progress.unlocks;
  std::string text;
  if (unlocks.scarab) text += "<q=scarab> ";
  if (unlocks.randomPotions) text += "<q=unstable> ";
  if (unlocks.chaosRooms) text += "<q=chaos>";
  if (!text.empty()) text += gap;
  return text + "<q=rose> " + std::to_string(getTotalEncoreRanksCompleted()) + gap +
         "<q=relic-unlocked> " + std::to_string(getRelicsUnlockedCount()) + gap +
         "<q=relic-mastered> " + std::to_string(getRelicsMasteredCount());
}

bool Profile::hasCompletedFirstRunTutorial() const {
  return isTesting() || _progress.tutorials.hasCompletedFirstRun;
}

bool Profile::needsHeroTutorial(E_Hero hero) const {
  const TutorialRecord& tutorials = _progress.tutorials;
  return !tutorials.hasCompletedFirstRun || hero <= E_Hero::EH_INVALID ||
         hero >= E_Hero::EH_COUNT ||
         !tutorials.hasCompletedFirstRunAs[static_cast<std::size_t>(hero)];
}

bool Profile::allHeroTutorialsCompleted() const {
  const PerHero<bool>& heroes = _progress.tutorials.hasCompletedFirstRunAs;
  return hasCompletedFirstRunTutorial() && !ListEx::Contains(heroes, false);
}

bool Profile::hasWitnessedTutorial(const std::string& id) const {
  return ListEx::Contains(_progress.tutorials.witnessedIds, id);
}

void Profile::DEBUG_skipTutorials(E_Hero hero) {
  _progress.tutorials.hasCompletedFirstRun = true;
  _progress.tutorials.hasCompletedFirstRunAs.at(static_cast<std::size_t>(hero)) = true;
}

void Profile::DEBUG_skipAllTutorials() {
  _progress.tutorials.hasCompletedFirstRun = true;
  _progress.tutorials.hasCompletedFirstRunAs.fill(true);
}

void Profile::setUpdateNotesRead() {
  DisplayedRecord& all = _player.displayed;
  all.updateNotes = all.updateNotes12 = all.updateNotes13 = all.updateNotesEncore = true;
}

bool Profile::wereUpdateNotesDisplayed() const {
  return _player.displayed.updateNotes && _player.displayed.updateNotesEncore;
}

bool Profile::allUpdateNotesAlreadyViewed() const {
  const DisplayedRecord& all = _player.displayed;
  return all.updateNotes && all.updateNotes12 && all.updateNotes13 && all.updateNotesEncore;
}

void Profile::unlockBonusProperty(const std::string& id) {
  ListEx::AddUnique(_progress.unlocks.bonusProperties, id);
}

bool Profile::isBonusPropertyUnlocked(const std::string& id) const {
  return ListEx::Contains(_progress.unlocks.bonusProperties, id);
}

bool Profile::allPrerunTutorialsCompleteOrOverriden() const {
  return !needsHeroTutorial(_run.heroType) || !isNormalRun();
}

bool Profile::getEnemyAbilityLearned(const PegDefinition& monster) const {
  return ListEx::Contains(_progress.enemyAbilitiesLearned, monster.name());
}

void Profile::setEnemyAbilityLearned(const PegDefinition& monster) {
  if (getEnemyAbilityLearned(monster)) return;
  _progress.enemyAbilitiesLearned.push_back(monster.name());
  UIEventDispatcher::fireEvent(E_UIEvent::EnemyAbilityLearned);
}

void Profile::setFirstRunTutorialComplete() {
  _progress.tutorials.hasCompletedFirstRun = true;
  _progress.tutorials.hasCompletedFirstRunAs[heroIndex()] = true;
  _run.suppressPegTally = false;
  if (HeroState* hero = ObjectMan::getHeroState()) {
    hero->modifyXp(-hero->xp(), E_Source::ES_Debug, -1);
    // The hero gets back what the lesson on skills has cost.
    const engine::Ref<BoardActor> actor = ObjectMan::getHeroActor();
    hero->modifyHealth({.reason = E_HealthModificationReason::GameInit,
                        .amount = hero->maxHealth(),
                        .target = actor});
    hero->modifyMana(
        {.reason = E_ManaModificationReason::GameInit, .amount = hero->maxMana(), .target = actor});
  }
  modifyLoot(-_run.loot);
  GameAchievements::onTutorialComplete();
}

ShopUnlockData& Profile::shopUnlockData(int shopIndex, int slotCount) {
  if (shopIndex >= std::ssize(_shopUnlockData)) _shopUnlockData.resize(shopIndex + 1);
  std::vector<bool>& slots = _shopUnlockData[shopIndex].slotsUnlocked;
  if (slotCount > std::ssize(slots)) slots.resize(slotCount);
  return _shopUnlockData[shopIndex];
}

}  // namespace N_game
