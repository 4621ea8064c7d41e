#include <benchmark/benchmark.h>

#include "app/random/MRandom.h"

// A hundred million draws a second, or more.

namespace {

void generatorDraw(benchmark::State& state) {
  N_application::MRandom random(7);
  for (auto _ : state) benchmark::DoNotOptimize(random.Next());
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(generatorDraw);

void generatorRange(benchmark::State& state) {
  N_application::MRandom random(7);
  N_application::StatefulRandom* drawn = &random;
  benchmark::DoNotOptimize(drawn);
  for (auto _ : state) benchmark::DoNotOptimize(drawn->Range(0, 6));
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(generatorRange);

}  // namespace
