#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "board/events/BoardEventContext.h"
#include "board/events/BoardEventCoordinator.h"
#include "board/events/Condition.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Collider.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"
#include "physics/world/EnginePhysicsObject.h"

// A contact tells nine events to both sides, each with triggers of its own, and takes no memory.

using namespace N_game;

namespace {

class CountedAction final : public Action {
 public:
  void trigger(BoardEventContext&) const override { ++count; }
  static inline int count = 0;
};

// One trigger for each of five of the events.
TriggerBlock makeBlock(const engine::Content& content, const Action& action) {
  TriggerBlock block{"bench", {}};
  for (const E_BoardEvent event :
       {E_BoardEvent::ActorPreEnterCollision, E_BoardEvent::ActorEnterCollision,
        E_BoardEvent::ActorPerformHit, E_BoardEvent::ActorPostPerformHit,
        E_BoardEvent::ActorPostEnterCollision}) {
    block.triggers.push_back({event, content.find<Condition>("HitByHero"), {&action}});
  }
  return block;
}

void contact(benchmark::State& state) {
  ContentFolder folder;
  folder.add("definitions/conditions.json",
             R"({ "HitByHero": { "ConditionIsHero": { "actorKey": "OTHER" } } })");
  TestBed bed(folder.path());
  engine::SceneObject& board = engine::SceneObject::make("Board");
  board.add<GameEventDispatcher>();
  board.add<BoardEventCoordinator>();
  auto& coordinator = board.add<BoardCollisionCoordinator>();

  const CountedAction action;
  std::vector<EnginePhysicsObject*> bodies;
  for (const char* name : {"hero", "peg"}) {
    engine::SceneObject& object = engine::SceneObject::make(name);
    object.add<engine::SphereCollider>();
    bodies.push_back(&object.add<EnginePhysicsObject>());
  }
  HeroDefinition heroDefinition;
  HeroState heroState(heroDefinition, 0);
  bodies[0]->object().add<BoardActor>().setHero(&heroState);
  PegDefinition pegDefinition;
  pegDefinition.isDamageable = false;
  PegState& peg = bodies[1]->object().add<PegState>();
  bodies[1]->object().add<BoardActor>().setPeg(&peg);
  peg.init(0, pegDefinition, 0);
  for (EnginePhysicsObject* body : bodies) {
    body->object().get<BoardActor>()->addTriggerBlock(makeBlock(bed.content, action), 1);
  }

  const auto touch = [&] {
    const CollisionInfo infos[] = {{.mine = bodies[0], .other = bodies[1]},
                                   {.mine = bodies[1], .other = bodies[0]}};
    for (int i : {0, 1}) bodies[i]->onEnter(infos[i]);
    for (int i : {0, 1}) bodies[i]->onCollision(infos[i]);
    const CollisionPair pair(bodies[0], bodies[1]);
    for (int i : {0, 1}) bodies[i]->onExit(pair);
    coordinator.reset();
  };
  touch();
  const std::size_t before = allocations;
  for (auto _ : state) touch();
  if (allocations != before) state.SkipWithError("a contact allocates");
}
// All of them fall into one frame, where 10,000 events would end a chain.
BENCHMARK(contact)->Iterations(1000);

}  // namespace
