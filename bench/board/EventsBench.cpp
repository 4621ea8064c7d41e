#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "board/events/BoardEventCoordinator.h"
#include "board/events/Condition.h"
#include "heroes/actions/Action.h"
#include "physics/Shot.h"

// A shot among pegs that all wait for five events, beside the bare library moving the same bodies:
// as it comes, and tuned as the game's worlds are.

using namespace N_game;

namespace {

int answers = 0;

class CountAnswer final : public Action {
 public:
  void trigger(BoardEventContext&) const override { ++answers; }
};
const CountAnswer countAnswer;

TriggerBlock fiveTriggers(const engine::Content& content) {
  const auto when = [&](E_BoardEvent event, const char* condition) {
    return Trigger{event, content.find<Condition>(condition), {&countAnswer}};
  };
  return {"five",
          {when(E_BoardEvent::ActorPreEnterCollision, "IAmTouched"),
           when(E_BoardEvent::ActorEnterCollision, "IAmTouched"),
           when(E_BoardEvent::ActorPerformHit, "ItIsMe"),
           when(E_BoardEvent::ActorPostPerformHit, "ItIsMe"),
           when(E_BoardEvent::ActorPostEnterCollision, "IAmTouched")}};
}

void shotWithEvents(benchmark::State& state) {
  const int pegCount = state.range(0);
  BareBoard bare(pegCount, true), tunedBare(pegCount, false);
  ContentFolder folder;
  folder.add("definitions/conditions.json", R"({
    "ItIsMe": { "ConditionActorEquals": { "leftKey": "SELF", "rightKey": "TARGET" } },
    "IAmTouched": { "ConditionActorEquals": { "leftKey": "SELF", "rightKey": "ACTOR1" } } })");
  ShotBed board(folder, pegCount);
  engine::SceneObject& managers = engine::SceneObject::make("Managers");
  managers.add<GameEventDispatcher>();
  managers.add<BoardEventCoordinator>();
  managers.add<BoardCollisionCoordinator>();
  for (EnginePhysicsObject* peg : board.pegs) {
    peg->object().add<BoardActor>().addTriggerBlock(fiveTriggers(board.content), 0);
  }
  board.hero.object().add<BoardActor>();

  FastestShot fastestBare, fastestTunedBare, fastest;
  answers = 0;
  std::size_t allocationsOfShot = 0;
  for (auto _ : state) {
    fastestBare.shoot(bare);
    fastestTunedBare.shoot(tunedBare);
    const std::size_t before = allocations;
    fastest.shoot(board);
    allocationsOfShot = allocations - before;
  }
  state.counters["bareFrame_us"] = fastestBare.frameMicroseconds();
  state.counters["tunedBareFrame_us"] = fastestTunedBare.frameMicroseconds();
  state.counters["frame_us"] = fastest.frameMicroseconds();
  state.counters["timesBare"] = fastest.frameMicroseconds() / fastestBare.frameMicroseconds();
  state.counters["timesTunedBare"] =
      fastest.frameMicroseconds() / fastestTunedBare.frameMicroseconds();
  state.counters["answersAShot"] = double(answers) / state.iterations();
  state.counters["allocationsAShot"] = double(allocationsOfShot);  // the hero's body
}
BENCHMARK(shotWithEvents)->Arg(60)->Arg(120)->Arg(240)->Unit(benchmark::kMillisecond);

}  // namespace
