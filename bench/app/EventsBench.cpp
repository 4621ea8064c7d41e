#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "board/events/ActorEvents.h"

// Firing an event with ten listeners allocates nothing and costs at most twice ten bare calls.

using namespace N_game;

namespace {

struct Listener : engine::Living {
  int heard = 0;
  void hear(const EventArgs& args) { heard += args.get<ActorDodgedData>().dodgedAmount; }
};

void tenDelegates(benchmark::State& state) {
  std::vector<Listener> listeners(10);
  std::vector<EventHandler> handlers;
  for (Listener& l : listeners) handlers.push_back(EventHandler::to<&Listener::hear>(&l));
  for (auto _ : state) {
    const ActorDodgedData data{{}, 1};
    const EventArgs args = data;
    for (const EventHandler& handler : handlers) handler(args);
  }
  benchmark::DoNotOptimize(listeners);
}
BENCHMARK(tenDelegates);

void eventWithTenListeners(benchmark::State& state) {
  ContentFolder folder;
  TestBed bed(folder.path());
  engine::SceneObject::make("Application").add<GameEventDispatcher>();
  std::vector<Listener> listeners(10);
  for (Listener& l : listeners) {
    GameEventDispatcher::singleton()->addListener(E_GameEvent::EGE_ActorDodged,
                                                  EventHandler::to<&Listener::hear>(&l));
  }
  const std::size_t before = allocations;
  for (auto _ : state) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorDodged, ActorDodgedData{{}, 1});
  }
  if (allocations != before) state.SkipWithError("firing an event allocates");
  benchmark::DoNotOptimize(listeners);
}
BENCHMARK(eventWithTenListeners);

}  // namespace
