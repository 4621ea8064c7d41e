#pragma once

#include <btBulletDynamicsCommon.h>

#include "physics/PhysicsBed.h"

// The same shot for every benchmark that asks what the game adds to the bare library.

inline constexpr int framesOfShot = 120;
inline constexpr float frameTime = 1 / 60.0f;
inline const engine::Vec3 launchPosition{0, 40, 0};
inline const engine::Vec3 launchVelocity{60, -200, 0};

// Rows of eight pegs, the more the wider: however many there are, as many are near the hero.
inline std::vector<engine::Vec3> pegPositions(int count) {
  std::vector<engine::Vec3> positions;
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
    for (const engine::Vec3& at : pegPositions(pegCount)) {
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

// The game's own: whole frames, with the same pegs. What they do is for the benchmark to add.
class ShotBed : public PhysicsBed {
 public:
  ShotBed(ContentFolder& folder, int pegCount)
      : PhysicsBed(folder), hero(place("ball", launchPosition)) {
    for (const engine::Vec3& position : pegPositions(pegCount)) {
      pegs.push_back(&place("peg", position));
    }
    hero.setEnabled(false);
    frames(2);
  }

  void shoot() {
    hero.object().setPosition(launchPosition);
    hero.setEnabled(true);
    hero.setRestitution(0.8f);
    hero.setLinearVelocity(launchVelocity);
    for (int i = 0; i < framesOfShot; ++i) engine->frame();
    hero.setEnabled(false);
  }

  N_game::EnginePhysicsObject& hero;
  std::vector<N_game::EnginePhysicsObject*> pegs;
};

// The fastest of many shots counts: what else the machine does meanwhile only slows them.
class FastestShot {
 public:
  void shoot(auto& board) {
    const auto start = std::chrono::steady_clock::now();
    board.shoot();
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    _seconds = std::min(_seconds, time.count());
  }
  double frameMicroseconds() const { return _seconds / framesOfShot * 1e6; }

 private:
  double _seconds = 1;
};
