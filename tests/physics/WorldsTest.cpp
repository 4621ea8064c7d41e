#include <btBulletDynamicsCommon.h>

#include "physics/PhysicsBed.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using engine::Vec3;
using N_physics::PhysicsObject;
using N_physics::PhysicsWorld;

namespace {

class PhysicsWorlds : public testing::Test {
 protected:
  ContentFolder folder;
};

bool falls(PhysicsBed& bed, const EnginePhysicsObject& body) {
  const float height = body.object().worldPosition().y;
  bed.frames(10);
  return body.object().worldPosition().y < height - 0.1f;
}

}  // namespace

TEST_F(PhysicsWorlds, RunInWholeSubStepsAndCarryTheRest) {
  PhysicsWorld& world = PhysicsWorld::getWorld(PhysicsWorld::createWorld());
  int steps = 0;
  world.step(1 / 200.0f);  // nobody listens yet
  world.setCollisionProcessor([&](float, btDynamicsWorld&, btCollisionDispatcher&) { ++steps; });
  for (const auto& [time, expected] :
       {std::pair(0.003f, 0), {0.001f, 1}, {0.1f, 8}, {0.002f, 0}, {0.01f, 3}}) {
    world.step(time);
    EXPECT_EQ(std::exchange(steps, 0), expected) << time;
  }
  PhysicsWorld::freeWorld(world.id());
}

// The hero outlives its board, in flight or put away.
TEST_F(PhysicsWorlds, TakeInWhatOutlivedTheLastOne) {
  for (const bool isPutAway : {false, true}) {
    PhysicsBed bed(folder);
    EnginePhysicsObject& hero = bed.place("ball", {0, 0, 0});
    hero.object().keepAcrossScenes();
    hero.collider()->setEnabled(!isPutAway);
    bed.frames(2);
    bed.open("board");
    hero.collider()->setEnabled(true);
    bed.frames();
    EXPECT_TRUE(falls(bed, hero));
    EXPECT_EQ(bed.world().objectCount(), 1);
  }
}

TEST_F(PhysicsWorlds, KeepTheAliasThatTheyTookFromAnOlderOne) {
  PhysicsBed bed(folder);
  engine::SceneObject& old = *bed.engine->findRoot("Physics");
  bed.engine->loadAlso("board");
  bed.frames(3);
  old.destroyNow();
  EXPECT_TRUE(falls(bed, bed.place("ball", {0, 0, 0})));
  EXPECT_EQ(EnginePhysicsWorld::DefaultPhysicsWorldAlias(), "BOARD");
}

TEST_F(PhysicsWorlds, StandStillWhileTimeDoes) {
  PhysicsBed bed(folder);
  EnginePhysicsObject& ball = bed.place("ball", {0, 0, 0});
  SimulationTime::addTimeScaleModifier("pause", 0);
  EXPECT_FALSE(falls(bed, ball));
  SimulationTime::reset();
  EXPECT_TRUE(falls(bed, ball));
}

TEST_F(PhysicsWorlds, ObeyTheRulesOfTheRun) {
  PhysicsBed bed(folder);
  RuleMan& rules = engine::SceneObject::make("Rules").add<RuleMan>();
  rules.object().keepAcrossScenes();
  RuleDefinition upward, bouncy;
  upward.shouldOverrideGravity = bouncy.shouldOverrideHeroRestitution = true;
  upward.gravityOverrideValue = {0, 100, 0};
  bouncy.heroRestituationOverrideValue = 1;
  rules.addActiveRule(&upward);
  rules.addActiveRule(&bouncy);
  bed.open("board");
  EnginePhysicsObject& ball = bed.place("ball", {0, 0, 0});
  bed.place("peg", {0, 10, 0});
  bed.seconds(0.5f);
  EXPECT_LT(ball.getLinearVelocity().y, 0);  // it has fallen up and bounced

  rules.resetActiveRules();
  ball.forceRecreateInternalState();
  EXPECT_EQ(PhysicsObject::getObject(ball.physicsObjectId())->rigidBody().getRestitution(), 1);
}
