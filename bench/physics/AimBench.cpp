#include <benchmark/benchmark.h>

#include "heroes/HeroBase.h"
#include "physics/ShootingRange.h"
#include "physics/launch/AimSearch.h"
#include "physics/launch/BallLauncher.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/definitions/SimParams.h"

using namespace engine;
using namespace N_game;

// A mouse movement: up to 15 flights, until one comes near the cursor.
static void findTheAngleOfTheCursor(benchmark::State& state) {
  ContentFolder folder;
  TestBed bed(addShootingRange(folder).path());
  bed.open("range");
  BallLauncher& launcher = *bed.engine->findAll<BallLauncher>().front();
  EnginePhysicsObject& hero = *bed.engine->findAll<EnginePhysicsObject>().front();
  const AimSearch search;
  float x = 0;
  for (auto _ : state) {
    x = x > 50 ? -50 : x + 1.3f;
    benchmark::DoNotOptimize(search.findAngle(launcher, hero, Vec3(x, 30, 0), 0.05f));
  }
}
BENCHMARK(findTheAngleOfTheCursor)->Unit(benchmark::kMicrosecond);

// The yardstick: as many flights of half a second in a world with nothing else.
static void flyFifteenTimesInAWorld(benchmark::State& state) {
  ContentFolder folder;
  TestBed bed(addShootingRange(folder).path());
  bed.open("range");
  EnginePhysicsObject& hero = *bed.engine->findAll<EnginePhysicsObject>().front();
  const N_physics::PhysicsId world = N_physics::PhysicsWorld::createWorld();
  for (auto _ : state) {
    for (int flight = 0; flight < AimSearch::maxFlights; ++flight) {
      const N_physics::PhysicsId ball = hero.clonePhysicsObject(world, Vec3(0, 90, 0));
      for (int i = 0; i < 30; ++i) N_physics::PhysicsWorld::getWorld(world).step(1 / 60.0f);
      N_physics::PhysicsObject::freeObject(ball);
    }
  }
  N_physics::PhysicsWorld::freeWorld(world);
}
BENCHMARK(flyFifteenTimesInAWorld)->Unit(benchmark::kMicrosecond);
