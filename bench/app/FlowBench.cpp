#include <benchmark/benchmark.h>

#include "TestBed.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/start/StateTitle.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;

namespace {

// One update of the application's tree, with the title open.
void frameOfStates(benchmark::State& state) {
  ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
  TestBed bed(CONTENT_FOLDER);
  bed.open("splashscreens");
  const auto* application = ApplicationStateMachine::singleton();
  for (int i = 0; i < 3000; ++i) {
    bed.frames();
    application = ApplicationStateMachine::singleton();
    if (application && application->states().isStateTypeActive<StateTitle>()) break;
  }
  if (!application || !application->states().isStateTypeActive<StateTitle>()) {
    return state.SkipWithError("the title did not open");
  }
  bed.frames(60);
  for (auto _ : state) ApplicationStateMachine::singleton()->updateStates();
}
BENCHMARK(frameOfStates);

}  // namespace
