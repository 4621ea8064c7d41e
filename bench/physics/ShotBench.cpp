#include <benchmark/benchmark.h>

#include "physics/Shot.h"

using namespace N_game;

namespace {

struct Listener : engine::Living {
  void hear() { ++heard; }
  int heard = 0;
};

void shot(benchmark::State& state) {
  const int pegCount = state.range(0);
  BareBoard bare(pegCount, true), tunedBare(pegCount, false);
  ContentFolder folder;
  ShotBed board(folder, pegCount);
  Listener listener;
  for (EnginePhysicsObject* peg : board.pegs) {
    using Physics = EnginePhysicsObject;
    peg->addOnEnterListener(Physics::OnEnterDelegate::to<&Listener::hear>(&listener));
    peg->addCollisionListener(Physics::CollisionDelegate::to<&Listener::hear>(&listener));
    peg->addOnExitListener(Physics::OnExitDelegate::to<&Listener::hear>(&listener));
  }

  FastestShot fastestBare, fastestTunedBare, fastest;
  for (auto _ : state) {
    fastestBare.shoot(bare);
    fastestTunedBare.shoot(tunedBare);
    fastest.shoot(board);
  }
  state.counters["bareFrame_us"] = fastestBare.frameMicroseconds();
  state.counters["tunedBareFrame_us"] = fastestTunedBare.frameMicroseconds();
  state.counters["frame_us"] = fastest.frameMicroseconds();
  state.counters["timesBare"] = fastest.frameMicroseconds() / fastestBare.frameMicroseconds();
  state.counters["callsAShot"] = double(listener.heard) / state.iterations();
}
BENCHMARK(shot)->Arg(60)->Arg(120)->Arg(240)->Arg(960)->Unit(benchmark::kMillisecond);

}  // namespace
