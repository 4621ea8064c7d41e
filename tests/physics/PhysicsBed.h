#pragma once

#include "TestBed.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/EnginePhysicsWorld.h"
#include "physics/world/SimulationTime.h"

// A board with no more than a world, in which a test places balls and pegs.
class PhysicsBed : public TestBed {
 public:
  explicit PhysicsBed(ContentFolder& folder) : TestBed(write(folder).path()) {
    N_game::SimulationTime::reset();
    open("board");
  }

  N_game::EnginePhysicsObject& place(const std::string& what, const engine::Vec3& position) {
    engine::SceneObject& made =
        engine->instantiate(*content.find<engine::Template>(what), position, engine::noRotation);
    return *made.get<N_game::EnginePhysicsObject>();
  }
  N_physics::PhysicsWorld& world() {
    return *N_physics::PhysicsWorld::find(N_game::EnginePhysicsWorld::getPhysicsWorldId("BOARD"));
  }
  void seconds(float time) { frames(std::lround(time / clock.step)); }

 private:
  static ContentFolder& write(ContentFolder& folder) {
    return folder
        .add("scenes/board.json", R"({ "objects": [ { "name": "Physics", "components": [
          { "EnginePhysicsWorld": {
            "isDefaultPhysicsWorld": true, "alias": "BOARD", "gravity": [0, -125, 0],
            "respectRuleDrivenGravityOverride": true } } ] } ] })")
        .add("templates/ball.json", R"({ "name": "ball", "components": [
          { "SphereCollider": { "radius": 1.5 } },
          { "EnginePhysicsObject": {
            "collisionGroup": "Hero", "collisionMask": ["Peg", "World"], "mass": 1,
            "linearAllowance": [1, 1, 0] } } ] })")
        .add("templates/peg.json", R"({ "name": "peg", "components": [
          { "SphereCollider": { "radius": 2 } },
          { "EnginePhysicsObject": {
            "collisionGroup": "Peg", "collisionMask": ["Hero"], "restitution": 1 } } ] })")
        .add("templates/ghostly-peg.json", R"({ "name": "peg", "template": "peg", "changes": {
          ".": { "set": { "EnginePhysicsObject": { "skipCollisionCallbacks": ["Hero"] } } } } })");
  }
};
