// How a run begins, goes on and ends for the profile.
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "board/ObjectMan.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "run/challenges/DailyPuzzleMan.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapGenerator.h"
#include "run/map/MapParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/ScoreEvents.h"
#include "run/rules/RuleMan.h"
#include "save/Meta.h"
#include "services/analytics/DuskbannerTracker.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

namespace N_game {
namespace {

void post(E_TrackerEvent event) { DuskbannerTracker::post({event, {}, {}}); }

E_TrackerEvent ofWorld(E_TrackerEvent first, int world) {
  return static_cast<E_TrackerEvent>(static_cast<int>(first) + world);
}

}  // namespace

E_RunType Profile::activeRunType() const {
  return _activeRunDetails ? _activeRunDetails->type() : E_RunType::INVALID;
}

bool Profile::activeRunHasSeedOverride() const {
  return _activeRunDetails && _activeRunDetails->wasSeedOverridden();
}

// Relics first, then the run's own rules, then the season's: the order in which they are asked.
void Profile::initRunFromRunDetails(RunDetails::Made details) {
  _activeRunDetails = std::move(details);
  _heroType = _activeRunDetails->hero();
  _gameSeed = _activeRunDetails->seed();
  RuleMan& rules = *RuleMan::singleton();
  rules.resetActiveRules();
  const auto& relics = GameParams::definition().relicDefinitions;
  for (std::size_t relic = 0; relic < relics.size() && relic < relicCount; ++relic) {
    if (activeRunType() != E_RunType::Normal || !_relicActiveStates[relic]) continue;
    for (const RuleDefinition* rule : relics[relic]->ruleDefinitions) rules.addActiveRule(rule);
  }
  for (const RuleDefinition* rule : _activeRunDetails->parameters().rules) {
    rules.addActiveRule(rule);
  }
  static constexpr std::pair<const char*, const char*> seasonal[] = {
      {"snowballing", "Rule_Daily_Snowballing"}, {"snowstorms", "Rule_Daily_StormsOn"}};
  for (const auto& [tag, name] : seasonal) {
    const auto& tags = _seasonalEventTags;
    if (std::find(tags.begin(), tags.end(), tag) == tags.end()) continue;
    if (const RuleDefinition* rule = GameParams::getRuleDefinition(name)) rules.addActiveRule(rule);
  }
  MapParams::setParameters(_activeRunDetails->parameters().mapGenParams);
}

void Profile::startNewRun(RunDetails::Made details) {
  ++_gameId;
  _hasActiveRun = true;
  initRunFromRunDetails(std::move(details));
  switch (activeRunType()) {
    case E_RunType::WeeklyChallenge:
      _hasTriedWeeklyChallenge = true;
      _weeklyLastStartedID = WeeklyChallengeMan::getCurrentWeeklyCount();
      break;
    case E_RunType::DailyPuzzle:
      _hasTriedDailyPuzzle = true;
      _dailyLastStartedID = DailyPuzzleMan::getCurrentDailyCount();
      break;
    default:
      ++_classAttempts[heroIndex()];
  }
  HeroBase& hero = HeroBase::createHero(*GameParams::getHeroDefinition(_heroType),
                                        _activeRunDetails->startingHeroLoadout());
  hero.object().setParent(&object());

  _dropWeightAbility = GameParams::definition().dropWeightAbility;
  _dropWeightArmor = _dropWeightWeapon = GameParams::definition().dropWeightItem;
  _currentWorldIndex = isTesting() ? _testInfo->worldIndex : MapParams::parameters()->startingWorld;
  updateWorldCycle();
  _currentRoundIndex = 0;
  _chanceForDialogue = 100;
  ageDialogCooldowns();
  _runReviewSeen = false;
  _suppressFinale = false;  // also after a practice board that was given up
  post(E_TrackerEvent::StartRun);
}

void Profile::updateWorldCycle() {
  const int worlds = MapParams::parameters()->numberOfWorlds;
  _currentWorldIndexModEndless = worlds >= 2 ? _currentWorldIndex % worlds : _currentWorldIndex;
}

void Profile::startLoadedRun() { initRunFromRunDetails(_activeRunDetails); }

void Profile::generateNewActMap() {
  const int previousRoom = _mapState ? _mapState->roomIndex() : 0;
  Map map =
      MapGenerator::generate(*MapParams::parameters(), getMapSeed(_gameSeed, _currentWorldIndex),
                             _currentWorldIndexModEndless);
  _mapState.emplace(std::move(map), _currentWorldIndex, previousRoom);
  UIEventDispatcher::fireEvent(E_UIEvent::MapNewWorldRequested);
  initializeRngForRoom();
}

int Profile::getCurrentDepth() const {
  if (_testDepth >= 0) return _testDepth;
  return _mapState ? _mapState->depth() : 0;
}

void Profile::modifyLoot(int delta) {
  _loot += delta;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ScoreModified, ScoreModifiedData{delta, _loot});
}

void Profile::updateDuration(float seconds) {
  _duration += static_cast<std::uint32_t>(seconds * 1000);
}

void Profile::finishLevel(MapRoom::E_Exit exitTaken) {
  if (allPrerunTutorialsCompleteOrOverriden()) {
    _suppressPegTally = false;
    if (!_hasCompletedFTUELevel) post(E_TrackerEvent::CompletedFTUE);
    _hasCompletedFTUELevel = true;
    if (_mapState->currentRoom()->isWorldEndRoom) {
      finishWorld();
    } else {
      _mapState->onLevelCompleted(exitTaken);
      initializeRngForRoom();
    }
    leaveBoard();
  }
  _currentBoardState = E_BoardState::Normal;
}

void Profile::finishWorld() {
  if (_currentWorldIndex == 0) _hasUnlockedRandomPotions = true;
  if (_currentWorldIndex == 1) _hasUnlockedChaosRooms = true;
  const int world = _currentWorldIndexModEndless;
  if (!_hasKilledWorldBoss[world]) post(ofWorld(E_TrackerEvent::FirstWorld1BossKill, world));
  _hasKilledWorldBoss[world] = true;
  ++_currentWorldIndex;
  updateWorldCycle();
  _runReviewSeen = false;
  if (!RuleMan::isWheelOfWoesEnabled()) generateNewActMap();
}

void Profile::leaveBoard() {
  _currentRoundIndex = 0;
  for (const std::string& text : _boardDialogFilterKeys) {
    const std::string key = DialogFilter::parse(text).normalized().key;
    std::erase_if(_runDialogFilters, [&](const DialogFilter& filter) { return filter.key == key; });
  }
  _boardDialogFilterKeys.clear();
}

bool Profile::readyForRunReview() {
  if (_runReviewSeen) return false;
  const int floor = getCurrentDepth() % _mapState->map().rowCount();
  _runReviewSeen = floor > MapParams::parameters()->runReviewFloor;
  return _runReviewSeen;
}

void Profile::witnessMidRunReview() {
  bool& wasReached = _hasReachedWorldMidRunReview[_currentWorldIndexModEndless];
  if (!wasReached && _currentWorldIndex < worldCount) {
    post(ofWorld(E_TrackerEvent::FirstWorld1MidRunReview, _currentWorldIndex));
  }
  wasReached = true;
}

void Profile::finalizeRun(const PlayerInfoSnapshot& snapshot) {
  _hasActiveRun = false;
  const E_RunType type = activeRunType();
  _activeRunDetails.reset();
  if (type == E_RunType::DailyPuzzle) return;

  bool& wasBossKilled = _hasKilledWorldBoss[_currentWorldIndexModEndless];
  if (!wasBossKilled && snapshot.isVictory) {
    wasBossKilled = true;
    post(E_TrackerEvent::FirstWorld3BossKill);
  }
  _lastRunSnapshot = snapshot;
  if (snapshot.runType != LeaderboardProvider::E_LeaderboardRunType::Normal) return;

  Meta& meta = *Meta::singleton();
  const auto score = static_cast<std::uint32_t>(std::max(0, snapshot.score));
  if (meta.hasSlotData(_currentSlot) && score > meta.getTopScore(_currentSlot)) {
    meta.updateTopScore(_currentSlot, score);
  }
  const int hero = static_cast<int>(snapshot.heroType);
  int& topScore = _encoreRankTopScoresPerHero[hero][snapshot.encoreRank];
  topScore = std::max(topScore, snapshot.score);
  if (snapshot.isVictory) _encoreRanksCompletedPerHero[hero][snapshot.encoreRank] = true;
}

}  // namespace N_game
