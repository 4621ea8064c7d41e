#include <benchmark/benchmark.h>

#include <ctime>

#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/events/ActorEvents.h"
#include "physics/world/SimulationTime.h"
#include "play/Player.h"

// Foreseeing the last blow: one actor a frame, however many fly, in less than 300 µs.

using namespace N_game;

namespace {

constexpr int flights = 24;  // round the last monster, at a distance at which it may still be hit

// Of work in the frame in which the hero is there. What it may begin must be over before the next.
double microseconds(Player& player, PegState& last, float healthLeft, int flight) {
  const float usual = SimulationTime::getCurrentSettingsModifiedDefaultSimSpeed();
  while (SimulationTime::getSimulationSpeed() != usual) player.bed->frames();
  last.setHealth(healthLeft);
  const float angle = glm::radians(360.0f / flights * static_cast<float>(flight));
  const engine::Vec3 away(std::cos(angle), std::sin(angle), 0), aside(-away.y, away.x, 0);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchCompleted);
  Game::singleton()->fireBall(last.object().worldPosition() + away * 14.0f, aside * 20.0f);
  const std::clock_t start = std::clock();
  player.bed->frames();
  const std::clock_t end = std::clock();
  Game::singleton()->removeBall();
  player.bed->frames(2);
  return static_cast<double>(end - start) * 1e6 / CLOCKS_PER_SEC;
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
  std::vector<double> with(flights, 1e9), without(flights, 1e9);  // the machine may be busy
  for (auto _ : state) {
    for (int i = 0; i < flights; ++i) {
      without[i] =
          std::min(without[i], microseconds(player, last, 1000, i));  // no blow is the last
      with[i] = std::min(with[i], microseconds(player, last, 1, i));
    }
  }
  double sum = 0, most = 0;
  for (int i = 0; i < flights; ++i) {
    sum += with[i] - without[i];
    most = std::max(most, with[i] - without[i]);
  }
  state.counters["forecast_us"] = sum / flights;
  state.counters["slowest_us"] = most;
}
BENCHMARK(forecastOfLastBlow)->Arg(1)->Arg(6)->Unit(benchmark::kMillisecond)->Iterations(50);

}  // namespace
