#include "autoplay/Simulation.h"

#include <stdexcept>

#include "autoplay/Meeting.h"
#include "autoplay/RunTables.h"
#include "engine/data/Content.h"
#include "engine/data/Describe.h"
#include "heroes/abilities/Ability.h"
#include "heroes/items/ItemDefinition.h"
#include "run/definitions/TestInfo.h"
#include "run/profile/RunParameters.h"

namespace N_game {
namespace {

constexpr int roundsOfPairs = 10;  // fights of each two monsters that meet
constexpr auto heroCount = static_cast<std::size_t>(E_Hero::EH_COUNT);
constexpr int roundsAtATime = 50;  // so that no worker is the last for long

TestInfo readGear(const engine::Content& content, const engine::Document& document) {
  TestInfo gear;
  engine::Reader reader(content);
  engine::readValue(document.root(), gear, reader);
  reader.resolveAll();
  if (gear.node) throw std::runtime_error("--simulate takes gear and relics from --run, no board");
  return gear;
}

bool fits(const TestInfo& gear, E_Hero hero) {
  const auto isTheirs = [&](const auto* thing) {
    return thing->heroType == hero || thing->heroType == E_Hero::EH_INVALID;
  };
  return std::ranges::all_of(gear.startingAbilities, isTheirs,
                             &TestInfo::StartingAbility::ability) &&
         std::ranges::all_of(gear.startingItems, isTheirs, &TestInfo::StartingItem::definition) &&
         std::ranges::all_of(gear.startingTrinkets, isTheirs);
}

}  // namespace

bool simulate(const engine::Content& content, const SimulationPlan& plan) {
  const engine::Document document("--run", plan.gear.empty() ? "{}" : plan.gear);
  const TestInfo gear = readGear(content, document);
  const RunParameters* given = givenRun(content, plan.board, gear);
  std::vector<PlayedRun> all;
  for (int hero = 0; hero < static_cast<int>(E_Hero::EH_COUNT); ++hero) {
    if (!fits(gear, static_cast<E_Hero>(hero))) continue;
    if (given && !isFor(static_cast<E_Hero>(hero), *given, content)) continue;
    for (const E_Care care : {E_Care::Careless, E_Care::Careful, E_Care::Blind}) {
      const bool isWanted =
          plan.player.empty() ? care != E_Care::Blind : engine::enumName(care) == plan.player;
      if (!isWanted) continue;
      for (int i = 0; i < plan.runs; ++i) {
        all.push_back({{.hero = static_cast<E_Hero>(hero),
                        .care = care,
                        .seed = plan.seed + static_cast<std::uint32_t>(i),
                        .board = plan.board,
                        .world = plan.world,
                        .gear = &gear},
                       {}});
      }
    }
  }
  if (all.empty()) throw std::runtime_error("nobody can play this");
  const auto start = std::chrono::steady_clock::now();
  playAll(content, all, plan.atOnce);
  tellPlayers(all);
  if (plan.board.empty()) tellWay(all);
  tellBoards(all);
  tellPace(all);
  tellLongFights(all);
  if (plan.board.empty()) tellCarried(all);
  const bool isSound = tellMistakes(all);
  tellTime(all, start);
  return isSound;
}

bool meetEverybody(engine::Content& content, int rounds, std::uint32_t seed,
                   const std::string& only, int atOnce) {
  const auto plan = [&](std::vector<PlayedRun>& runs, const std::string& board, int howManyRounds) {
    for (int left = howManyRounds; left > 0; left -= roundsAtATime) {
      runs.push_back({{.hero = static_cast<E_Hero>(runs.size() / 2 % heroCount),
                       .care = runs.size() % 2 ? E_Care::Careful : E_Care::Careless,
                       .seed = seed,
                       .board = board,
                       .rounds = std::min(left, roundsAtATime)},
                      {}});
      seed += roundsAtATime;  // each of its games takes the next
    }
  };
  std::vector<PlayedRun> all, pairs;
  for (const std::string& board : boardsOf(content)) plan(all, board, rounds);
  const std::vector<const PegDefinition*> cast = castOf(content);
  for (std::size_t i = 0; i < cast.size(); ++i) {
    plan(all, addMeeting(content, {cast[i], cast[i]}), rounds);
    for (std::size_t j = i + 1; j < cast.size(); ++j) {
      plan(pairs, addMeeting(content, {cast[i], cast[j]}), roundsOfPairs);
    }
  }
  for (std::vector<PlayedRun>* runs : {&all, &pairs}) {
    std::erase_if(*runs, [&](const PlayedRun& one) {
      return one.plan.board.find(only) == std::string::npos;
    });
  }
  if (all.empty() && pairs.empty()) {
    throw std::runtime_error("no monster or board to meet has \"" + only + "\" in its name");
  }
  const auto start = std::chrono::steady_clock::now();
  playAll(content, all, atOnce);
  tellBoards(all);
  tellPace(all);
  std::fflush(stdout);
  playAll(content, pairs, atOnce);
  if (!only.empty()) tellBoards(pairs);
  all.insert(all.end(), pairs.begin(), pairs.end());
  const bool isSound = tellMistakes(all);
  tellTime(all, start);
  return isSound;
}

}  // namespace N_game
