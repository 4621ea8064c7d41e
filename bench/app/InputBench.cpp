#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "TestBed.h"
#include "app/input/Control.h"
#include "app/input/ControlDefinition.h"
#include "services/platform/ConsoleHelper.h"

using namespace engine;
using namespace N_game;

namespace {

// A player with a mouse and a controller, during a shot: all actions of the game are read.
class Player {
 public:
  Player() {
    ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
    SceneObject::make("Application")
        .add<Control>()
        .initialize(Control::E_Source::ES_Windows, bed.content.find<ControlDefinition>("Controls"));
    bed.hands.plugInPad("Xbox Series X Controller");
    bed.hands.tilt(PadAxis::LeftX, 0.5f);
    bed.frames(3);
    Control::setActionSet("In-game");
  }
  ~Player() { ConsoleHelper::PlatformSpecificProperties = N_platform::phone; }

  TestBed bed{CONTENT_FOLDER};
};

// Beside it, the engine's frame without any component.
void frameWithoutInput(benchmark::State& state) {
  TestBed bed(CONTENT_FOLDER);
  for (auto _ : state) bed.engine->frame();
}
BENCHMARK(frameWithoutInput);

void inputFrame(benchmark::State& state) {
  Player player;
  player.bed.engine->frame();
  const std::size_t before = allocations;
  for (auto _ : state) player.bed.engine->frame();
  if (allocations != before) state.SkipWithError("reading the input allocates");
}
BENCHMARK(inputFrame);

void actionQueries(benchmark::State& state) {
  Player player;
  for (auto _ : state) {
    benchmark::DoNotOptimize(Control::getActionStarted("Launch"));
    benchmark::DoNotOptimize(Control::get2DAction("Aim"));
  }
}
BENCHMARK(actionQueries);

}  // namespace
