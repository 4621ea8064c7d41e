#include "autoplay/SimulatedRun.h"

#include <numeric>

#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/board/StateGameBoard.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/TestRun.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateTitle.h"
#include "autoplay/GameForOneRun.h"
#include "autoplay/Meeting.h"
#include "autoplay/RunWatcher.h"
#include "board/ObjectMan.h"
#include "engine/data/Content.h"
#include "engine/system/Log.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RunParameters.h"

namespace N_game {
namespace {

constexpr int floorsALevel = 3;  // that a hero needs to rise by one

const RunParameters* puzzleWith(const NodeDefinition& room, const engine::Content& content) {
  for (const RunParameters* run : content.all<RunParameters>()) {
    const MapGenerationParameters& map = *run->mapGenParams;
    if (map.floorsPerWorld > 1 || map.startingRooms.empty()) continue;
    const auto& first = map.startingRooms.front().specialRoomDef;
    if (map.bossRooms.front().nodeDef == &room || (first && first->nodeDef == &room)) return run;
  }
  return nullptr;
}

// Half-way through a world.
int floorOf(int world, const engine::Content& content) {
  const MapGenerationParameters& map = *content.find<RunParameters>("Run_Normal")->mapGenParams;
  const int floors = map.floorsPerWorld + 1;
  return world * floors + floors / 2;
}

bool isRank(const RunParameters& run) { return !run.encoreRankNameID.empty(); }

TestInfo runToTry(const RunParameters* given, E_Hero hero) {
  if (!given) return {};
  if (isRank(*given)) return {.heroType = hero, .runParamsOverride = given};
  return {.runType = given->isPuzzle() ? E_RunType::DailyPuzzle : E_RunType::WeeklyChallenge,
          .runParamsOverride = given};
}

TestInfo withGear(TestInfo test, const TestInfo* gear) {
  if (!gear) return test;
  test.startingAbilities = gear->startingAbilities;
  test.startingItems = gear->startingItems;
  test.startingTrinkets = gear->startingTrinkets;
  test.activeRelics = gear->activeRelics;
  return test;
}

TestInfo boardToTry(const engine::Content& content, const RunPlan& plan) {
  if (isMeeting(plan.board)) {
    return {.heroType = plan.hero,
            .node = content.find<NodeDefinition>("PracticeProps"),
            .boardSceneId = plan.board};
  }
  const int floor = floorOf(plan.world, content);
  const NodeDefinition& room = roomOf(content, plan.board);
  const RunParameters* puzzle = puzzleWith(room, content);
  const RunParameters* given = plan.gear ? plan.gear->runParamsOverride : nullptr;
  return {.heroType = plan.hero,
          .runType = puzzle ? E_RunType::DailyPuzzle : E_RunType::Normal,
          .runParamsOverride = puzzle ? puzzle : given,
          .node = &room,
          .boardSceneId = plan.board,
          .depth = puzzle ? 1 : floor,  // it has no more
          .worldIndex = plan.world,
          .roomIndex = floor};
}

// Gives the hero the level and gear of heroes who have come so far. Play must have begun, since
// both are presented.
void trainHero(int floor) {
  HeroState& hero = *ObjectMan::getHeroState();
  for (int level = 1; level <= floor / floorsALevel; ++level) hero.setLevel(level);
  const int gearLevel = floor / GameParams::definition().enemyLevelUpDepth;
  for (const ItemInstance* item : {hero.getCurrentArmor(), hero.getCurrentWeapon()}) {
    hero.setItem(std::make_shared<ItemInstance>(item->definition(), item->bonusProperties(),
                                                std::max(item->level(), gearLevel)),
                 false, -1);
  }
}

// Begins right on the board, without title or hero select.
void beginBoard(GameForOneRun& game, const TestInfo& test) {
  game.open("transition_curtains");
  Profile::TESTinstantiateNewSingleton(test);
  game.open("app");
  game.goOnTo<StateGameBoard>(0);  // no further: the RunWatcher has to see it begin
}

bool isPlaying() {
  return ApplicationStateMachine::singleton()->states().isStateTypeActive<StatePlaying>();
}

// Of this thread alone, so that a busy machine doesn't count.
double workedMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

RunReport simulateOnce(const engine::Content& content, const RunPlan& plan) {
  const bool isRun = plan.board.empty();
  const RunParameters* given = plan.gear ? plan.gear->runParamsOverride : nullptr;
  const TestInfo test =  // outlives the game
      withGear(isRun ? runToTry(given, plan.hero) : boardToTry(content, plan), plan.gear);
  GameForOneRun game(content, plan.seed);
  if (isRun && !given) {
    game.openTitle();
    openHeroes(game);
    wearRelics(test);
    setOutAs(plan.hero);
    equipHero(test);
  } else {
    beginBoard(game, test);
  }

  RunWatcher watcher;
  AutoPlayer player(plan.care, plan.seed, game.hands);
  bool isTrained =
      isRun || test.runType == E_RunType::DailyPuzzle;  // the hero of a puzzle is as its rules say
  double slowest = 0, workedBefore = workedMilliseconds();
  std::string slowestMoment;
  while (Profile::singleton()->hasActiveRun() && !watcher.isStuck()) {
    if ((!isRun && watcher.hasWonBoard()) || watcher.seconds() > plan.minutes * 60) break;
    if (!isTrained && isPlaying()) {
      trainHero(test.depth);
      isTrained = true;
    }
    player.frame();
    game.frame();
    const double workedSoFar = workedMilliseconds();
    const double worked = workedSoFar - std::exchange(workedBefore, workedSoFar);
    if (isPlaying() && worked > slowest) {
      slowest = worked;
      slowestMoment = watcher.moment();
    }
    watcher.frame();
  }
  const bool isOutOfTurns = !Profile::singleton()->hasActiveRun() && !watcher.hasWonBoard();
  RunReport run = watcher.take();
  if (isOutOfTurns && run.felledBy.empty()) run.felledBy = "the last round";
  run.slowestFrame = slowest;
  run.slowestMoment = slowestMoment;
  return run;
}

int roundsOf(const RunReport& run) {
  return std::accumulate(run.boards.begin(), run.boards.end(), 0,
                         [](int sum, const auto& board) { return sum + board.rounds; });
}

}  // namespace

const RunParameters* givenRun(const engine::Content& content, const std::string& board,
                              const TestInfo& gear) {
  return board.empty() ? gear.runParamsOverride : puzzleWith(roomOf(content, board), content);
}

bool isFor(E_Hero hero, const RunParameters& run, const engine::Content& content) {
  const auto rankOf = [](const RunParameters* one) { return isRank(*one) ? one->encoreRank : -1; };
  const bool isForAll =
      isRank(run) && std::ranges::count(content.all<RunParameters>(), run.encoreRank, rankOf) == 1;
  return isForAll || run.startingHero == hero;
}

void openHeroes(GameForOneRun& game) {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TitleNewGame, E_RunType::Normal);
  game.goOnTo<StateCharacterSelect>();
}

void setOutAs(E_Hero hero) {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_CharacterSelectOptionChanged,
                                 CharacterSelectOptionChangedData{static_cast<int>(hero)});
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_CharacterSelected, hero);
  Profile::singleton()->setFirstRunTutorialComplete();
  Profile::singleton()->generateNewActMap();
  UIEventDispatcher::fireEvent(E_UIEvent::StartRunMapUIRequested);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_CharacterPresentationCompleted);
}

RunReport simulateRun(const engine::Content& content, const RunPlan& plan) {
  RunReport all = simulateOnce(content, plan);
  RunPlan next = plan;
  while (roundsOf(all) < plan.rounds && all.mistakes.empty()) {
    ++next.seed;
    next.hero = static_cast<E_Hero>(next.seed % static_cast<unsigned>(E_Hero::EH_COUNT));
    const RunReport more = simulateOnce(content, next);
    if (roundsOf(more) == 0) all.mistakes.push_back(plan.board + ": there is nothing to play");
    all.boards.insert(all.boards.end(), more.boards.begin(), more.boards.end());
    all.mistakes.insert(all.mistakes.end(), more.mistakes.begin(), more.mistakes.end());
    all.seconds += more.seconds;
    if (more.slowestFrame > all.slowestFrame) {
      all.slowestFrame = more.slowestFrame;
      all.slowestMoment = more.slowestMoment;
    }
  }
  return all;
}

}  // namespace N_game
