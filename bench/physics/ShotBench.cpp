#include <benchmark/benchmark.h>
#include <btBulletDynamicsCommon.h>

#include "physics/PhysicsBed.h"

using namespace N_game;
using engine::Vec3;

namespace {

constexpr int framesOfShot = 120;
constexpr float frameTime = 1 / 60.0f;
const Vec3 launchPosition{0, 40, 0};
const Vec3 launchVelocity{60, -200, 0};

// Rows of eight pegs, the more the wider: however many there are, as many are near the hero.
std::vector<Vec3> pegPositions(int count) {
  std::vector<Vec3> positions;
  for (int i = 0; i < count; ++i) {
    positions.emplace_back((i / 8 - count / 16) * 8 + i % 2 * 4, -i % 8 * 8, 0);
  }
  return positions;
}

// The yardstick: the library alone steps the same bodies, and nobody listens. By itself it looks at
// every body in each sub-step; tuned, only at those that can move, as the game's worlds do.
class BareBoard {
 public:
  BareBoard(int pegCount, bool looksAtWhatStandsStill) {
    _world.setForceUpdateAllAabbs(looksAtWhatStandsStill);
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

// The game's own: whole frames of a scene in which every peg listens.
class Board : public engine::Living {
 public:
  explicit Board(int pegCount) : _bed(_folder), _hero(_bed.place("ball", launchPosition)) {
    for (const Vec3& position : pegPositions(pegCount)) {
      EnginePhysicsObject& peg = _bed.place("peg", position);
      peg.addOnEnterListener(EnginePhysicsObject::OnEnterDelegate::to<&Board::hear>(this));
      peg.addCollisionListener(EnginePhysicsObject::CollisionDelegate::to<&Board::hear>(this));
      peg.addOnExitListener(EnginePhysicsObject::OnExitDelegate::to<&Board::hear>(this));
    }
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
  int heard() const { return _heard; }

 private:
  void hear() { ++_heard; }

  ContentFolder _folder;
  PhysicsBed _bed;
  EnginePhysicsObject& _hero;
  int _heard = 0;
};

// The fastest shot of each counts: what else the machine does meanwhile only slows them.
void shot(benchmark::State& state) {
  BareBoard bare(state.range(0), true), tunedBare(state.range(0), false);
  Board board(state.range(0));
  const auto secondsOf = [](auto& of) {
    const auto start = std::chrono::steady_clock::now();
    of.shoot();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  double fastestBare = 1, fastestTunedBare = 1, fastest = 1;
  for (auto _ : state) {
    fastestBare = std::min(fastestBare, secondsOf(bare));
    fastestTunedBare = std::min(fastestTunedBare, secondsOf(tunedBare));
    fastest = std::min(fastest, secondsOf(board));
  }
  state.counters["bareFrame_us"] = fastestBare / framesOfShot * 1e6;
  state.counters["tunedBareFrame_us"] = fastestTunedBare / framesOfShot * 1e6;
  state.counters["frame_us"] = fastest / framesOfShot * 1e6;
  state.counters["timesBare"] = fastest / fastestBare;
  state.counters["callsAShot"] = double(board.heard()) / state.iterations();
}
BENCHMARK(shot)->Arg(60)->Arg(120)->Arg(240)->Arg(960)->Unit(benchmark::kMillisecond);

}  // namespace
