#include <benchmark/benchmark.h>

#include "board/MakePeg.h"
#include "heroes/dryad/CheapThornBirdController.h"
#include "physics/PhysicsBed.h"

// A hedge of thorns over a full board takes less than 100 µs a frame.

using namespace N_game;

namespace {

void thornBirds(benchmark::State& state) {
  ContentFolder folder;
  folder
      .add("definitions/board.json", R"({
        "Peg": { "PegDefinition": { "size": "Medium", "prefab": "peg", "maxHealth": { "baseValue": 1 } } } })")
      .add("templates/thorn.json",
           R"({ "name": "thorn", "components": [{ "CheapThornBirdController": {
        "speed": 0.001, "radius": 1, "cheapTriggerBlocks": [] } }] })");
  PhysicsBed bed(folder);
  engine::SceneObject::make("Board").add<ObjectMan>();
  for (int i = 0; i < 120; ++i) {
    const engine::Vec3 place(-55 + i % 12 * 10, 30 + i / 12 * 7, 0);
    makePeg(bed.place("peg", place).object(), i, *bed.content.find<PegDefinition>("Peg"));
  }
  for (int i = 0; i < state.range(0); ++i) {  // between the pegs
    bed.engine->instantiate(*bed.content.find<engine::Template>("thorn"),
                            engine::Vec3(-50 + i % 10 * 10, 33.5f + i / 10 * 14, 0),
                            engine::noRotation);
  }
  bed.frames(3);
  for (auto _ : state) bed.frames();
}
BENCHMARK(thornBirds)->Arg(0)->Arg(40)->Unit(benchmark::kMicrosecond);

}  // namespace
