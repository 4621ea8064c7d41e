#include <benchmark/benchmark.h>

#include "TestBed.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

// To ask a rule takes less than 100 ns while 20 of them are active.

using namespace N_game;

namespace {

struct TwentyRules {
  ContentFolder folder;
  TestBed bed{folder.path()};
  RuleDefinition rules[20];
  TwentyRules() {
    auto& man = engine::SceneObject::make("Rules").add<RuleMan>();
    for (const RuleDefinition& rule : rules) man.addActiveRule(&rule);
  }
};

void askForASwitch(benchmark::State& state) {
  const TwentyRules rules;
  for (auto _ : state) benchmark::DoNotOptimize(RuleMan::any(&RuleDefinition::endlessModeOn));
}
BENCHMARK(askForASwitch);

void askForAProductHere(benchmark::State& state) {
  const TwentyRules rules;
  for (auto _ : state) {
    benchmark::DoNotOptimize(
        RuleMan::product(&RuleDefinition::spikeTrapDamageMultiplier, RuleMan::Here));
  }
}
BENCHMARK(askForAProductHere);

}  // namespace
