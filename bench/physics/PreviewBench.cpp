#include <benchmark/benchmark.h>
#include <btBulletDynamicsCommon.h>

#include "app/events/E_GameEvent.h"
#include "board/pegs/PopulatePegs.h"
#include "physics/PreviewBed.h"
#include "run/definitions/SimParams.h"

using namespace N_game;

namespace {

constexpr int dots = 100;

// Two blocks of pegs with a free lane between them.
std::vector<engine::Vec2> pegPlaces(int count) {
  std::vector<engine::Vec2> places;
  for (int i = 0; i < count; ++i) {
    const float side = i % 2 ? 1 : -1;
    places.emplace_back(side * (8 + i / 2 % 6 * 9.0f), 84 - i / 12 * 7.0f);
  }
  return places;
}

// The yardstick: a ball falls through the same pegs for as long as the preview looks ahead.
void bareFlight(benchmark::State& state) {
  btDefaultCollisionConfiguration configuration;
  btCollisionDispatcher dispatcher(&configuration);
  btDbvtBroadphase broadphase;
  btSequentialImpulseConstraintSolver solver;
  btDiscreteDynamicsWorld world(&dispatcher, &broadphase, &solver, &configuration);
  world.setGravity({0, -125, 0});
  world.setForceUpdateAllAabbs(false);  // as the game does
  btSphereShape pegShape(3), heroShape(1.5f);
  std::vector<std::unique_ptr<btRigidBody>> pegs;
  for (const engine::Vec2 place : pegPlaces(static_cast<int>(state.range(0)))) {
    pegs.push_back(std::make_unique<btRigidBody>(0.0f, nullptr, &pegShape));
    pegs.back()->setWorldTransform(btTransform(btQuaternion::getIdentity(), {place.x, place.y, 0}));
    world.addRigidBody(pegs.back().get(), 2048, 128);
  }
  for (auto _ : state) {
    btDefaultMotionState place(btTransform(btQuaternion::getIdentity(), {0, 83, 0}));
    btRigidBody hero(1, &place, &heroShape, {1, 1, 1});
    world.addRigidBody(&hero, 128, 2048);
    hero.applyCentralImpulse({0, -200, 0});
    for (int i = 0; i < dots; ++i) world.stepSimulation(1 / 80.0f, 8, 1 / 240.0f);
    world.removeRigidBody(&hero);
  }
  for (auto& peg : pegs) world.removeRigidBody(peg.get());
}
BENCHMARK(bareFlight)->Arg(60)->Arg(120)->Arg(240)->Unit(benchmark::kMicrosecond);

// A whole frame of the ballista and its preview.
void preview(benchmark::State& state, E_PerfProfileTypes performance) {
  SimDefinition bottomless;
  bottomless.floorY = -1000;
  SimParams::setDefinition(&bottomless);
  PreviewBed range;
  range.choosePerformance(performance);
  for (const engine::Vec2 place : pegPlaces(static_cast<int>(state.range(0)))) {
    range.make("peg", place).findPath("Look")->setActive(false);
  }
  range.fire(E_GameEvent::EGE_PopulatePegsRequested, PopulatePegsRequestedData{});
  for (auto _ : state) {
    range.preview->forceRefresh();
    range.bed.engine->frame();
  }
  const int last = range.preview->SD(SimVisualizer::E_SimDataType::Online).lastDot;
  state.SetLabel(std::to_string(last + 1) + " dots");
  SimParams::setDefinition(nullptr);
}

void wholePreview(benchmark::State& state) { preview(state, E_PerfProfileTypes::High); }
BENCHMARK(wholePreview)->Arg(60)->Arg(120)->Arg(240)->Unit(benchmark::kMicrosecond);

// And the first part of the true one behind it
void cheapPreview(benchmark::State& state) { preview(state, E_PerfProfileTypes::Low); }
BENCHMARK(cheapPreview)->Arg(60)->Arg(120)->Arg(240)->Unit(benchmark::kMicrosecond);

}  // namespace
