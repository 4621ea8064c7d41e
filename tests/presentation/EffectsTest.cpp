#include "board/LittleBoard.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroEvents.h"
#include "physics/world/EnginePhysicsObject.h"

using namespace N_game;

namespace {

class Effects : public LittleBoard {
 protected:
  Effects() {
    folder.add("templates/bump.json", R"({ "name": "bump" })")
        .add("templates/effects.json", R"({ "components": [{ "ParticleMan": {
          "defaultCollisionPrefab": "bump", "collisionParticleDelayTime": 0.1 } }] })")
        .add(
            "templates/wall.json",
            R"({ "components": [{ "SphereCollider": { "radius": 1 } }, { "EnginePhysicsObject": {} }] })")
        .add(
            "templates/quiet.json",
            R"({ "components": [{ "SphereCollider": { "radius": 1 } }, { "EnginePhysicsObject": { "contextId": "NoDefaultDonk" } }] })");
    open();
    make("effects");
    bed->frames();
  }

  engine::SceneObject& make(const char* name) {
    return bed->engine->instantiate(*bed->content.find<engine::Template>(name));
  }

  // Whether the hero leaves a mark on it; then some time passes.
  bool marks(engine::SceneObject& collider, int frames = 10) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_HeroCollision,
        HeroCollisionData{.collider = &collider, .contactNormal = {1, 0, 0}});
    engine::SceneObject* bump = bed->engine->findRoot("bump");
    if (bump) bump->destroyNow();
    bed->frames(frames);
    return bump;
  }
};

TEST_F(Effects, WhatTheHeroBumpsIntoShowsItUnlessItDoesSoItself) {
  engine::SceneObject& wall = make("wall");
  EXPECT_TRUE(marks(wall, 1));
  EXPECT_FALSE(marks(wall)) << "too soon after the last one";
  EXPECT_TRUE(marks(wall));
  EXPECT_FALSE(marks(make("quiet")));

  BoardActor& peg = makePeg("Peg");
  EXPECT_FALSE(marks(peg.object()));
  peg.peg()->setHealth(0);
  EXPECT_TRUE(marks(peg.object()));
}

}  // namespace
