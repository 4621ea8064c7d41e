#include <benchmark/benchmark.h>

#include "TestBed.h"
#include "engine/animation/AnimationPlayer.h"

using namespace engine;

// A frame of 500 puppets that breathe and sway: three tracks each.
static void animatePuppets(benchmark::State& state) {
  ContentFolder folder;
  folder.add("definitions/idle.json", R"({ "idle": { "AnimationClip": { "length": 3, "loops": true,
    "tracks": [
      { "property": "angle", "adds": true, "keys": [[0, 0], [1, 3, "out"], [3, 0, "smooth"]] },
      { "property": "scale", "adds": true, "keys": [[0, 0], [1, 0.1, "smooth"], [3, 0]] },
      { "property": "position.y", "keys": [[0, 0], [1, 2, "smooth"], [3, 0, "smooth"]] } ] } } })");
  folder.add("templates/puppet.json", R"({ "components": [
    { "AnimationPlayer": { "clips": ["idle"], "playsOnStart": true } } ] })");
  TestBed bed(folder.path());
  for (int i = 0; i < 500; ++i) bed.engine->instantiate(*bed.content.find<Template>("puppet"));
  bed.frames(2);
  for (auto _ : state) bed.frames();
}
BENCHMARK(animatePuppets)->Unit(benchmark::kMicrosecond);
