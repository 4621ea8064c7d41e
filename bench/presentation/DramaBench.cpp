#include <benchmark/benchmark.h>

#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/events/ActorEvents.h"
#include "play/Player.h"

// Foreseeing the last blow: one actor a frame, however many fly, in less than 300 µs.

using namespace N_game;

namespace {

constexpr int framesOfFlight = 15;  // in which the hero meets nothing

// Of a frame in which the hero flies past the last monster.
double microseconds(Player& player, PegState& last, float healthLeft) {
  last.setHealth(healthLeft);
  Game::singleton()->removeBall();
  player.bed->frames(2);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchCompleted);
  Game::singleton()->fireBall({-56, 70, 0}, {0, 30, 0});
  player.bed->frames();
  const auto start = std::chrono::steady_clock::now();
  player.bed->frames(framesOfFlight);
  const std::chrono::duration<double, std::micro> took = std::chrono::steady_clock::now() - start;
  return took.count() / framesOfFlight;
}

void forecastOfLastBlow(benchmark::State& state) {
  Player player(Player::OnBoard{"Meadow"});
  if (!player.reaches<StatePlaying>()) return state.SkipWithError("the board doesn't begin");
  std::vector<PegState*> monsters;
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg->isDefeatRequiredToExit()) monsters.push_back(peg);
  }
  PegState& last = *monsters.back();
  monsters.pop_back();
  for (PegState* peg : monsters) {
    peg->boardActor()->modifyHealth({.amount = -peg->health(), .target = peg->boardActor()});
  }
  for (int i = 1; i < state.range(0); ++i) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ActorSpawned,
        ActorSpawnedData{.actor = ObjectMan::getHeroActor(), .needsDramaCamTracking = true});
  }
  double with = 0, without = 0;
  for (auto _ : state) {
    without += microseconds(player, last, 1000);  // no blow is the last
    with += microseconds(player, last, 1);
  }
  const auto count = static_cast<double>(state.iterations());
  state.counters["forecast_us"] = (with - without) / count;
  state.counters["frame_us"] = with / count;
}
BENCHMARK(forecastOfLastBlow)->Arg(1)->Arg(6)->Unit(benchmark::kMillisecond)->Iterations(200);

}  // namespace
