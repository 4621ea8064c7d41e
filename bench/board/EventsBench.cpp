#include <benchmark/benchmark.h>
#include <btBulletDynamicsCommon.h>

#include "Allocations.h"
#include "app/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/BoardCollisionCoordinator.h"
#include "board/BoardEventCoordinator.h"
#include "board/Condition.h"
#include "heroes/Action.h"
#include "physics/PhysicsBed.h"

// A shot among 120 pegs that all answer by five triggers takes at most twice the time in which the
// bare library moves the same bodies.

using namespace N_game;
using engine::Vec3;

namespace {

constexpr int framesOfShot = 120;
constexpr float frameTime = 1 / 60.0f;
const Vec3 launchPosition{0, 40, 0};
const Vec3 launchVelocity{60, -200, 0};

std::vector<Vec3> pegPositions(int count) {
  std::vector<Vec3> positions;
  for (int i = 0; i < count; ++i) {
    positions.emplace_back((i / 8 - count / 16) * 8 + i % 2 * 4, -i % 8 * 8, 0);
  }
  return positions;
}

// The yardstick: the library alone steps the same bodies, and nobody looks.
class BareBoard {
 public:
  explicit BareBoard(int pegCount) {
    _world.setGravity({0, -125, 0});
    for (const Vec3& at : pegPositions(pegCount)) {
      _pegs.push_back(make(_pegShape, 0, 1, {at.x, at.y, at.z}));
      _world.addRigidBody(_pegs.back().get(), 2048, 128);
    }
  }
  ~BareBoard() {
    for (const auto& peg : _pegs) _world.removeRigidBody(peg.get());
  }

  void shoot() {
    const auto hero = make(_heroShape, 1, 0.8f, {launchPosition.x, launchPosition.y, 0});
    hero->setLinearFactor({1, 1, 0});
    _world.addRigidBody(hero.get(), 128, 2048);
    hero->setLinearVelocity({launchVelocity.x, launchVelocity.y, 0});
    for (int i = 0; i < framesOfShot; ++i) _world.stepSimulation(frameTime, 8, 1 / 240.0f);
    _world.removeRigidBody(hero.get());
  }

 private:
  std::unique_ptr<btRigidBody> make(btCollisionShape& shape, float mass, float restitution,
                                    const btVector3& position) {
    btVector3 inertia(0, 0, 0);
    if (mass > 0) shape.calculateLocalInertia(mass, inertia);
    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, &shape, inertia);
    info.m_startWorldTransform.setOrigin(position);
    info.m_restitution = restitution;
    info.m_friction = 0;
    return std::make_unique<btRigidBody>(info);
  }

  btSphereShape _pegShape{2};
  btSphereShape _heroShape{1.5f};
  btDefaultCollisionConfiguration _configuration;
  btCollisionDispatcher _dispatcher{&_configuration};
  btDbvtBroadphase _broadphase;
  btSequentialImpulseConstraintSolver _solver;
  btDiscreteDynamicsWorld _world{&_dispatcher, &_broadphase, &_solver, &_configuration};
  std::vector<std::unique_ptr<btRigidBody>> _pegs;
};

int answers = 0;

class Count final : public Action {
 public:
  static void describe(engine::Describe<Count>& type) { type.base<Action>(); }
  void trigger(BoardEventContext&) const override { ++answers; }
};
const engine::Registered<Count> registered{"Count"};

ContentFolder& addTriggers(ContentFolder& folder) {
  return folder.add("definitions/triggers.json", R"({
    "IAmHit": { "ConditionActorEquals": { "leftKey": "SELF", "rightKey": "TARGET" } },
    "ITouch": { "ConditionActorEquals": { "leftKey": "SELF", "rightKey": "ACTOR1" } },
    "Count": { "Count": {} } })");
}

// The game's own: whole frames in which every peg answers.
class Board {
 public:
  explicit Board(int pegCount)
      : _bed(addTriggers(_folder)), _hero(_bed.place("ball", launchPosition)) {
    engine::SceneObject& board = engine::SceneObject::make("Board");
    board.add<GameEventDispatcher>();
    board.add<BoardEventCoordinator>();
    board.add<BoardCollisionCoordinator>();
    for (const Vec3& position : pegPositions(pegCount)) {
      _bed.place("peg", position).object().add<BoardActor>().addTriggerBlock(triggers(), 0);
    }
    _hero.object().add<BoardActor>();
    _hero.setEnabled(false);
    _bed.frames(2);
  }

  void shoot() {
    _hero.object().setPosition(launchPosition);
    _hero.setEnabled(true);
    _hero.setRestitution(0.8f);
    _hero.setLinearVelocity(launchVelocity);
    for (int i = 0; i < framesOfShot; ++i) _bed.engine->frame();
    _hero.setEnabled(false);
  }

 private:
  TriggerBlock triggers() const {
    const auto when = [this](E_BoardEvent event, const char* condition) {
      return Trigger{.boardEvent = event,
                     .condition = _bed.content.find<Condition>(condition),
                     .actions = {_bed.content.find<Action>("Count")}};
    };
    return {"triggers",
            {when(E_BoardEvent::ActorPreEnterCollision, "ITouch"),
             when(E_BoardEvent::ActorEnterCollision, "ITouch"),
             when(E_BoardEvent::ActorPerformHit, "IAmHit"),
             when(E_BoardEvent::ActorPostPerformHit, "IAmHit"),
             when(E_BoardEvent::ActorPostEnterCollision, "ITouch")}};
  }

  ContentFolder _folder;
  PhysicsBed _bed;
  EnginePhysicsObject& _hero;
};

// The fastest shot of each counts: what else the machine does meanwhile only slows them.
void shotWithEvents(benchmark::State& state) {
  BareBoard bare(state.range(0));
  Board board(state.range(0));
  const auto secondsOf = [](auto& of) {
    const auto start = std::chrono::steady_clock::now();
    of.shoot();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  double fastestBare = 1, fastest = 1;
  answers = 0;
  std::size_t taken = 0;
  for (auto _ : state) {
    fastestBare = std::min(fastestBare, secondsOf(bare));
    const std::size_t before = allocations;
    fastest = std::min(fastest, secondsOf(board));
    taken = allocations - before;
  }
  state.counters["bareFrame_us"] = fastestBare / framesOfShot * 1e6;
  state.counters["frame_us"] = fastest / framesOfShot * 1e6;
  state.counters["timesBare"] = fastest / fastestBare;
  state.counters["answersAShot"] = double(answers) / state.iterations();
  state.counters["allocationsAShot"] = double(taken);
}
BENCHMARK(shotWithEvents)->Arg(60)->Arg(120)->Arg(240)->Unit(benchmark::kMillisecond);

}  // namespace
