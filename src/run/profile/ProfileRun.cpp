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
  return _run.details ? _run.details->type() : E_RunType::INVALID;
}

bool Profile::activeRunHasSeedOverride() const {
  return _run.details && _run.details->wasSeedOverridden();
}

// Relics first, then the run's own rules, then the season's: the order in which they are asked.
void Profile::initRunFromRunDetails(RunDetails::Made details) {
  _run.details = std::move(details);
  _run.heroType = _run.details->hero();
  _place.gameSeed = _run.details->seed();
  RuleMan& rules = *RuleMan::singleton();
  rules.resetActiveRules();
  const auto& relics = GameParams::definition().relicDefinitions;
  for (std::size_t relic = 0; relic < relics.size(); ++relic) {
    const bool isActive = isRelicActive(static_cast<E_Relic>(relic));
    if (activeRunType() != E_RunType::Normal || !isActive) continue;
    for (const RuleDefinition* rule : relics[relic]->ruleDefinitions) rules.addActiveRule(rule);
  }
  for (const RuleDefinition* rule : _run.details->parameters().rules) {
    rules.addActiveRule(rule);
  }
  static constexpr std::pair<const char*, const char*> seasonal[] = {
      {"snowballing", "Rule_Daily_Snowballing"}, {"snowstorms", "Rule_Daily_StormsOn"}};
  for (const auto& [tag, name] : seasonal) {
    const auto& tags = _run.seasonalEventTags;
    if (std::find(tags.begin(), tags.end(), tag) == tags.end()) continue;
    if (const RuleDefinition* rule = GameParams::getRuleDefinition(name)) rules.addActiveRule(rule);
  }
  MapParams::setParameters(_run.details->parameters().mapGenParams);
}

void Profile::startNewRun(RunDetails::Made details) {
  ++_player.gameId;
  _progress.hasActiveRun = true;
  initRunFromRunDetails(std::move(details));
  switch (activeRunType()) {
    case E_RunType::WeeklyChallenge:
      _progress.weekly.hasTried = true;
      _progress.weekly.lastStartedID = WeeklyChallengeMan::getCurrentWeeklyCount();
      break;
    case E_RunType::DailyPuzzle:
      _progress.daily.hasTried = true;
      _progress.daily.lastStartedID = DailyPuzzleMan::getCurrentDailyCount();
      break;
    default:
      ++_progress.classAttempts[heroIndex()];
  }
  HeroBase& hero = HeroBase::createHero(*GameParams::getHeroDefinition(_run.heroType),
                                        _run.details->startingHeroLoadout());
  hero.object().setParent(&object());

  chooseRandomPotions();
  _run.dropWeights = DropWeights::base();
  _place.worldIndex = isTesting() ? _testInfo->worldIndex : MapParams::parameters()->startingWorld;
  updateWorldCycle();
  _run.roundIndex = 0;
  _place.chanceForDialogue = 100;
  ageDialogCooldowns();
  _run.reviewSeen = false;
  _place.suppressFinale = false;  // also after a practice board that was given up
  post(E_TrackerEvent::StartRun);
}

void Profile::updateWorldCycle() {
  const int worlds = MapParams::parameters()->numberOfWorlds;
  _place.worldIndexModEndless = worlds >= 2 ? _place.worldIndex % worlds : _place.worldIndex;
}

void Profile::startLoadedRun() { initRunFromRunDetails(_run.details); }

void Profile::generateNewActMap() {
  const int previousRoom = _run.mapState ? _run.mapState->roomIndex() : 0;
  Map map = MapGenerator::generateWalkable(*MapParams::parameters(),
                                           getMapSeed(_place.gameSeed, _place.worldIndex));
  _run.mapState.emplace(std::move(map), _place.worldIndex, previousRoom);
  UIEventDispatcher::fireEvent(E_UIEvent::MapNewWorldRequested);
  initializeRngForRoom();
}

int Profile::getCurrentDepth() const {
  if (_testDepth >= 0) return _testDepth;
  return _run.mapState ? _run.mapState->depth() : 0;
}

void Profile::modifyLoot(int delta) {
  _run.loot += delta;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ScoreModified,
                                 ScoreModifiedData{delta, _run.loot});
}

void Profile::updateDuration(float seconds) {
  _run.duration += static_cast<std::uint32_t>(seconds * 1000);
}

void Profile::finishLevel(MapRoom::E_Exit exitTaken) {
  if (allPrerunTutorialsCompleteOrOverriden()) {
    _run.suppressPegTally = false;
    if (!_progress.hasCompletedFTUELevel) post(E_TrackerEvent::CompletedFTUE);
    _progress.hasCompletedFTUELevel = true;
    if (_run.mapState->currentRoom()->isWorldEndRoom) {
      finishWorld();
    } else {
      _run.mapState->onLevelCompleted(exitTaken);
      initializeRngForRoom();
    }
    leaveBoard();
  }
  _run.boardState = E_BoardState::Normal;
}

void Profile::finishWorld() {
  if (_place.worldIndex == 0) _progress.unlocks.randomPotions = true;
  if (_place.worldIndex == 1) _progress.unlocks.chaosRooms = true;
  const int world = _place.worldIndexModEndless;
  if (!_player.hasKilledWorldBoss[world]) post(ofWorld(E_TrackerEvent::FirstWorld1BossKill, world));
  _player.hasKilledWorldBoss[world] = true;
  ++_place.worldIndex;
  updateWorldCycle();
  _run.reviewSeen = false;
  if (!RuleMan::isWheelOfWoesEnabled()) generateNewActMap();
}

void Profile::leaveBoard() {
  _run.roundIndex = 0;
  for (const std::string& text : _run.boardDialogFilterKeys) {
    const std::string key = DialogFilter::parse(text).normalized().key;
    std::erase_if(_run.dialogFilters,
                  [&](const DialogFilter& filter) { return filter.key == key; });
  }
  _run.boardDialogFilterKeys.clear();
  _run.potionImps = {};
}

void Profile::initializeNewPotionImpPerch() {
  _run.potionImps.perches.push_back(-1);
  _run.potionImps.drinks.push_back(0);
}

bool Profile::readyForRunReview() {
  if (_run.reviewSeen) return false;
  const int floor = getCurrentDepth() % _run.mapState->map().rowCount();
  _run.reviewSeen = floor > MapParams::parameters()->runReviewFloor;
  return _run.reviewSeen;
}

void Profile::witnessMidRunReview() {
  bool& wasReached = _player.hasReachedMidRunReview[_place.worldIndexModEndless];
  if (!wasReached && _place.worldIndex < worldCount) {
    post(ofWorld(E_TrackerEvent::FirstWorld1MidRunReview, _place.worldIndex));
  }
  wasReached = true;
}

void Profile::finalizeRun(const PlayerInfoSnapshot& snapshot) {
  _progress.hasActiveRun = false;
  const E_RunType type = activeRunType();
  _run.details.reset();
  if (type == E_RunType::DailyPuzzle) return;

  bool& wasBossKilled = _player.hasKilledWorldBoss[_place.worldIndexModEndless];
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
  EncoreRecord& ranks = _progress.encore[hero];
  int& topScore = ranks.topScores[snapshot.encoreRank];
  topScore = std::max(topScore, snapshot.score);
  if (snapshot.isVictory) ranks.areCompleted[snapshot.encoreRank] = true;
}

}  // namespace N_game
