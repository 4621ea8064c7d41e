#include <benchmark/benchmark.h>

#include "app/events/GameEventDispatcher.h"
#include "app/flow/start/StateTitle.h"
#include "app/random/MRandom.h"
#include "board/population/PegPlaceholder.h"
#include "board/population/PegWorkingSet.h"
#include "play/Player.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/RunDetails.h"

// A room of 120 places: what stands there is decided in less than 1 ms, and made in less than 5.

using namespace N_game;

namespace {

class Room {
 public:
  Room() {
    player.reaches<StateTitle>();
    player.bed->frames(30);
    Profile::singleton()->startNewRun(RunDetails::createNormalRunDetails(
        E_Hero::EH_Rogue, 42, ApplicationStateMachine::singleton()->normalRunParameters(), false,
        false, 0));
    Profile::singleton()->generateNewActMap();
    engine::SceneObject::make("Pegs").add<PegWorkingSet>();
  }

  std::vector<PegPlaceholder*> furnish() {
    const auto* large = player.bed->content.find<engine::Template>("places/large");
    const auto* medium = player.bed->content.find<engine::Template>("places/medium");
    std::vector<PegPlaceholder*> places;
    for (int i = 0; i < 120; ++i) {
      const engine::Vec3 position(i % 12 * 10 - 55, 30 + i / 12 * 10, 0);
      places.push_back(
          player.bed->engine->instantiate(i % 6 ? *medium : *large, position, engine::noRotation)
              .get<PegPlaceholder>());
    }
    return places;
  }
  const NodeDefinition& node() const { return *player.bed->content.find<NodeDefinition>("Meadow"); }

  Player player;
};

constexpr SpawnAllotment points{.objectivePoints = 40, .healthPoints = 4, .manaPoints = 4};

void decideWhatStandsThere(benchmark::State& state) {
  Room room;
  const std::vector<PegPlaceholder*> places = room.furnish();
  std::uint64_t seed = 0;
  for (auto _ : state) {
    PegWorkingSet::PegRequests pegs = places;
    PegWorkingSet::PathRequests paths;
    int onMonsters = 0, onOther = 0;
    benchmark::DoNotOptimize(
        PegWorkingSet::runSpawnSimulation(room.node(), std::make_shared<MRandom>(++seed), points,
                                          {.depth = 3}, pegs, paths, onMonsters, onOther));
  }
}
BENCHMARK(decideWhatStandsThere)->Unit(benchmark::kMicrosecond);

void makeWhatStandsThere(benchmark::State& state) {
  Room room;
  std::uint64_t seed = 0;
  for (auto _ : state) {
    state.PauseTiming();
    for (PegState* peg : ObjectMan::getPegs()) peg->object().destroy();
    ObjectMan::reset();
    room.player.bed->engine->frame();
    room.furnish();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegRegistrationRequested);
    state.ResumeTiming();
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_PopulatePegsRequested,
        PopulatePegsRequestedData{.nodeDefinition = &room.node(),
                                  .spawnAllotment = points,
                                  .statefulRandom = std::make_shared<MRandom>(++seed)});
  }
  state.counters["pegs"] = ObjectMan::getPegCount();
}
BENCHMARK(makeWhatStandsThere)->Unit(benchmark::kMicrosecond);

}  // namespace
