#include <benchmark/benchmark.h>

#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/BoardEventCoordinator.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffMan.h"

// The hero hits a monster, and a trigger of the monster's hears of the lost health.

using namespace N_game;

namespace {

void damage(benchmark::State& state) {
  ContentFolder folder;
  folder.add("definitions/all.json", R"({
    "Hit": { "DamageAction": { "damageDerivationMethod": "SourceActorStat", "healthModificationReason": "Impact" } },
    "Never": { "ConditionNot": { "condition": "Always" } }, "Always": { "ConditionTrue": {} },
    "Imp": { "PegDefinition": { "isMonster": true, "maxHealth": { "baseValue": 1000 },
      "startingTriggers": { "id": "hit", "triggers": [
        { "boardEvent": "ActorHealthModified", "condition": "Never", "actions": [] }] } } } })");
  TestBed bed(folder.path());
  engine::SceneObject& board = engine::SceneObject::make("Board");
  board.add<GameEventDispatcher>();
  board.add<ObjectMan>();
  board.add<BuffMan>();
  board.add<BoardEventCoordinator>();

  HeroDefinition definition;
  definition.stats = {Stat(Stat::E_Type::AttackPower, 10)};
  HeroState hero(definition, 0);
  BoardActor& source = engine::SceneObject::make("Hero").add<BoardActor>();
  source.setHero(&hero);
  engine::SceneObject& object = engine::SceneObject::make("Imp");
  BoardActor& target = object.add<BoardActor>();
  PegState& peg = object.add<PegState>();
  target.setPeg(&peg);
  const auto& imp = *bed.content.find<PegDefinition>("Imp");
  peg.init(0, imp, 0);
  target.addTriggerBlock(imp.startingTriggers, 0);

  BoardEventContext context;
  context.set("TARGET", engine::Ref<BoardActor>(&target));
  context.set("SOURCE", engine::Ref<BoardActor>(&source));
  const auto& hit = *bed.content.find<Action>("Hit");
  for (auto _ : state) {
    hit.trigger(context);
    if (peg.health() < 20) peg.setHealth(1000);
  }
}
BENCHMARK(damage);

}  // namespace
