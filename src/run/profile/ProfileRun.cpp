// How a run begins, goes on and ends for the profile.
#include <numeric>

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/actions/flow/AddRuleAction.h"
#include "heroes/items/ItemInstance.h"
#include "run/challenges/DailyPuzzleMan.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapGenerator.h"
#include "run/map/MapParams.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/ScoreEvents.h"
#include "run/rules/RuleMan.h"
#include "save/Meta.h"
#include "services/achievements/GameAchievements.h"
#include "services/analytics/DuskbannerTracker.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"
#include "services/leaderboards/WeeklyChallengeMan.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

constexpr int worldsToMasterEndless = 6;
constexpr int highestEncoreRank = 6;

void post(E_TrackerEvent event) { DuskbannerTracker::post({event, {}, {}}); }

E_TrackerEvent ofWorld(E_TrackerEvent first, int world) {
  return static_cast<E_TrackerEvent>(static_cast<int>(first) + world);
}

// Rules are the only part of worn trinkets that isn't saved.
void addRulesOf(const std::vector<HeroState::Item>& trinkets) {
  BoardEventContext context;
  for (const HeroState::Item& trinket : trinkets) {
    for (const auto& [condition, action] : trinket->definition()->equipActions) {
      if (dynamic_cast<const AddRuleAction*>(action)) action->trigger(context);
    }
  }
}

}  // namespace

void Profile::beginBoard() { _run.roundIndex = 0; }
bool Profile::hasKilledWorldBoss(int world) const { return _player.hasKilledWorldBoss.at(world); }
bool Profile::hasEverKilledFinalBoss() const { return _player.hasKilledWorldBoss.back(); }
bool Profile::getFirstTimeFinalBossKill() const { return _run.isFirstFinalBossKilled; }
const PerHero<int>& Profile::classAttempts() const { return _progress.classAttempts; }
const PlayerInfoSnapshot& Profile::lastRunSnapshot() const { return *_lastRunSnapshot; }
const std::vector<int>& Profile::runReviewPanelQualities() const {
  return _run.reviewPanelQualities;
}
int Profile::runReviewLastScore() const { return _run.reviewLastScore; }
bool Profile::abilityButtonsSwapped() const { return _run.abilityButtonsSwapped; }
void Profile::swapAbilityButtons() { _run.abilityButtonsSwapped = !_run.abilityButtonsSwapped; }
bool Profile::hasActiveRun() const { return _progress.hasActiveRun; }
const RunDetails* Profile::activeRunDetails() const { return _run.details.get(); }
E_Hero Profile::heroType() const { return _run.heroType; }
int Profile::heroIndex() const { return static_cast<int>(_run.heroType); }
int Profile::loot() const { return _run.loot; }
std::uint32_t Profile::duration() const { return _run.duration; }
std::uint32_t Profile::shotsFired() const { return _run.shotsFired; }
const ItemDefinition* Profile::endOfRunTrinket() const { return _progress.endOfRunTrinket; }
void Profile::setEndOfRunTrinket(const ItemDefinition* trinket) {
  _progress.endOfRunTrinket = trinket;
}
const std::vector<std::string>& Profile::seasonalEventTags() const {
  return _run.seasonalEventTags;
}
void Profile::addSeasonalEventTag(const std::string& tag) { _run.seasonalEventTags.push_back(tag); }

E_RunType Profile::activeRunType() const {
  return _run.details ? _run.details->type() : E_RunType::INVALID;
}

bool Profile::activeRunHasSeedOverride() const {
  return _run.details && _run.details->wasSeedOverridden();
}
bool Profile::isPuzzle() const { return activeRunType() == E_RunType::DailyPuzzle; }
bool Profile::isNormalRun() const { return activeRunType() == E_RunType::Normal; }
bool Profile::isPlainRun() const { return isNormalRun() && !activeRunHasSeedOverride(); }

// Relics first, then the run's own rules, then the season's: the order in which they are asked.
void Profile::initRunFromRunDetails(RunDetails::Made details) {
  _run.details = std::move(details);
  _run.heroType = _run.details->hero();
  _place.gameSeed = _run.details->seed();
  RuleMan& rules = *RuleMan::singleton();
  rules.resetActiveRules();
  if (isNormalRun()) addRelicRules();
  for (const RuleDefinition* rule : _run.details->parameters().rules) rules.addActiveRule(rule);
  addSeasonalRules();
  MapParams::setParameters(_run.details->parameters().mapGenParams);
  const NodeDefinition* giftGiver = GameParams::definition().eliteRoomGiftGiver;
  if (giftGiverEliteUnlocked() && giftGiver) {
    N_extensions::ListEx::AddUnique(_run.eliteFallbacksLeft, giftGiver);
  }
}

void Profile::addRelicRules() const {
  const auto& relics = GameParams::definition().relicDefinitions;
  for (std::size_t relic = 0; relic < relics.size(); ++relic) {
    if (!isRelicActive(static_cast<E_Relic>(relic)) ||
        relics[relic]->isLeftOutOf(_run.heroType, _run.details->encoreRank())) {
      continue;
    }
    for (const RuleDefinition* rule : relics[relic]->ruleDefinitions) {
      RuleMan::singleton()->addActiveRule(rule);
    }
  }
}

void Profile::addSeasonalRules() const {
  static constexpr std::pair<const char*, const char*> seasonal[] = {
      {"snowballing", "Rule_Daily_Snowballing"}, {"snowstorms", "Rule_Daily_StormsOn"}};
  for (const auto& [tag, name] : seasonal) {
    if (!N_extensions::ListEx::Contains(_run.seasonalEventTags, tag)) continue;
    const RuleDefinition* rule = GameParams::getRuleDefinition(name);
    if (rule) RuleMan::singleton()->addActiveRule(rule);
  }
}

void Profile::startNewRun(RunDetails::Made details) {
  ++_player.gameId;
  _progress.hasActiveRun = true;
  _isRunSaved = false;
  initRunFromRunDetails(std::move(details));
  switch (activeRunType()) {
    case E_RunType::WeeklyChallenge:
      _progress.weekly.start(WeeklyChallengeMan::getCurrentWeeklyCount());
      break;
    case E_RunType::DailyPuzzle:
      _progress.daily.start(DailyPuzzleMan::getCurrentDailyCount());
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
  initializeAvailableDialogs();
  _run.reviewSeen = false;
  _place.suppressFinale = false;  // also after a practice board that was given up
  _run.isSkillUsedOnBoard = false;
  post(E_TrackerEvent::StartRun);
  GameAchievements::onStartRun(_run.heroType);
  ConsoleHelper::OnHeroStatisticIncrementInteger(HeroStatisticType::Runs, 1);
}

// A run of a single world may be played in any of the three.
void Profile::updateWorldCycle() {
  const int worlds = MapParams::parameters()->numberOfWorlds;
  const int world = worlds >= 2 ? _place.worldIndex % worlds : _place.worldIndex;
  _place.worldIndexModEndless = std::clamp(world, 0, worldCount - 1);
}

void Profile::startLoadedRun() {
  initRunFromRunDetails(_run.details);
  if (const HeroState* hero = ObjectMan::getHeroState()) {
    addRulesOf(hero->getTrinkets());
    addRulesOf(hero->getWoeTrinkets());
  }
}

void Profile::generateNewActMap() {
  // After the practice board the hero is still before the first room.
  const bool hasPlayed = _run.mapState && _run.mapState->currentPosition().x > 0;
  const int previousRoom = hasPlayed ? _run.mapState->roomIndex() : 0;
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
  using Limits = std::numeric_limits<int>;
  _run.loot = static_cast<int>(
      std::clamp<std::int64_t>(std::int64_t{_run.loot} + delta, Limits::min(), Limits::max()));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ScoreModified,
                                 ScoreModifiedData{delta, _run.loot});
  if (_run.loot >= 1'000'000) GameAchievements::onHitMillionGold();
  if (_run.loot >= 3'000'000) GameAchievements::onHitThreeMillionGold();
  if (_run.loot >= 5'000'000) GameAchievements::onHitFiveMillionGold();
}

int Profile::runCount() const {
  return std::accumulate(_progress.classAttempts.begin(), _progress.classAttempts.end(), 0);
}

// The part of a millisecond that is left over counts with the next frame. On fast screens it is a
// large part of each.
void Profile::updateDuration(float seconds) {
  _durationRest += seconds * 1000;
  const auto whole = static_cast<std::uint32_t>(_durationRest);
  _durationRest -= static_cast<float>(whole);
  _run.duration += whole;
}

void Profile::finishLevel(MapRoom::E_Exit exitTaken) {
  const bool wasSkillUsed = std::exchange(_run.isSkillUsedOnBoard, false);
  if (!isPractising()) {
    _run.suppressPegTally = false;
    if (!_progress.hasCompletedFTUELevel) post(E_TrackerEvent::CompletedFTUE);
    _progress.hasCompletedFTUELevel = true;
    if (_run.mapState->currentRoom()->isWorldEndRoom) {
      finishWorld();
    } else {
      const bool isTreasureRoom = _run.mapState->currentRoom()->isTreasureRoom();
      if (!wasSkillUsed && !isTreasureRoom) ++_boardsWithoutSkillUse;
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
  if (_place.worldIndex >= worldsToMasterEndless) tryMasterEndlessRelic();
  _run.reviewSeen = false;
  if (!RuleMan::isWheelOfWoesEnabled()) generateNewActMap();
}

void Profile::leaveBoard() {
  _run.roundIndex = 0;
  for (const std::string& text : _run.boardDialogFilterKeys) {
    removeRunDialogFilter(DialogFilter::parse(text).key);
  }
  _run.boardDialogFilterKeys.clear();
  _run.potionImps = {};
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

void Profile::setRunReviewData(std::vector<int> panelQualities) {
  _run.reviewPanelQualities = std::move(panelQualities);
  _run.reviewLastScore = _run.loot;
}

void Profile::finalizeRun(const PlayerInfoSnapshot& snapshot) {
  _progress.hasActiveRun = false;
  if (!isPuzzle()) {
    if (snapshot.isVictory) {
      removeProfileDialogFilter(DialogFilterKeys::FelledLastTimeBy);
    } else {
      rememberWhoFelledTheHero();
    }
    bool& wasBossKilled = _player.hasKilledWorldBoss[_place.worldIndexModEndless];
    if (!wasBossKilled && snapshot.isVictory) {
      wasBossKilled = _run.isFirstFinalBossKilled = true;
      post(E_TrackerEvent::FirstWorld3BossKill);
    }
    *_lastRunSnapshot = snapshot;
    if (snapshot.runType == LeaderboardProvider::E_LeaderboardRunType::Normal) keepScore(snapshot);
  }
  _run.details.reset();
}

void Profile::keepScore(const PlayerInfoSnapshot& snapshot) {
  Meta& meta = *Meta::singleton();
  const auto score = static_cast<std::uint32_t>(std::max(0, snapshot.score));
  if (meta.hasSlotData(_currentSlot) && score > meta.getTopScore(_currentSlot)) {
    meta.updateTopScore(_currentSlot, score);
  }
  const int hero = static_cast<int>(snapshot.heroType);
  const int rank = snapshot.encoreRank;
  if (snapshot.score > _progress.encore.at(hero).topScores.at(rank)) {
    setEncoreRankTopScore(hero, rank, snapshot.score);
  }
  if (!snapshot.isVictory) return;
  setEncoreRankCompleted(hero, rank);
  if (rank == highestEncoreRank) GameAchievements::onEncore5CompleteWithAnyHero();
  GameAchievements::onEncoreCompleteCheckRoses(getTotalEncoreRanksCompleted());
}

}  // namespace N_game
