#include <benchmark/benchmark.h>

#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "run/map/MapGenerator.h"
#include "run/map/MapParams.h"
#include "run/profile/RunDetails.h"

// The map of a world is made in less than 100 µs.

using namespace N_game;

namespace {

void makeMap(benchmark::State& state) {
  Player player;
  player.reaches<StateTitle>();
  player.bed->frames(30);
  Profile::singleton()->startNewRun(RunDetails::createNormalRunDetails(
      E_Hero::EH_Rogue, 42, ApplicationStateMachine::singleton()->normalRunParameters(), false,
      false, 0));
  std::uint64_t seed = 0;
  for (auto _ : state) {
    benchmark::DoNotOptimize(MapGenerator::generateWalkable(*MapParams::parameters(), ++seed));
  }
}
BENCHMARK(makeMap)->Unit(benchmark::kMicrosecond);

}  // namespace
