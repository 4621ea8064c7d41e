/*
 * Triggers motion actions on a single ball and reads its velocity, place and physics state
 * afterwards. Each test first calls open with its actions, which builds the content and the bed,
 * then fly to place a ball, then act to trigger an action with that ball as TARGET.
 */
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "heroes/actions/Action.h"
#include "physics/PhysicsBed.h"
#include "run/definitions/SimParams.h"

using namespace engine;
using namespace N_game;

namespace {

// Something in flight, that actions push about. The walls stand at 60 to either side.
class InFlight : public testing::Test {
 protected:
  // The actions go in front of the shared conditions and the Sim, so they must be at least one
  // entry with no comma at the end. The bed is empty until this has run.
  void open(const std::string& actions) {
    folder.add("definitions/actions.json", "{ " + actions + R"(,
      "Yes": { "ConditionTrue": {} }, "No": { "ConditionNot": { "condition": "Yes" } },
      "Sim": { "SimDefinition": { "wallDistance": -60, "floorY": 7 } } })");
    bed.emplace(folder);
    SimParams::setDefinition(bed->content.find<SimDefinition>("Sim"));
    SceneObject::make("Objects").add<ObjectMan>();
  }
  // The definition belongs to the bed's content, so SimParams lets go of it before the members are
  // destroyed.
  ~InFlight() override { SimParams::setDefinition(nullptr); }

  EnginePhysicsObject& fly(const Vec3& place, const Vec3& velocity) {
    EnginePhysicsObject& ball = bed->place("ball", place);
    ball.object().add<BoardActor>();
    ball.setLinearVelocity(velocity);
    return ball;
  }
  void act(const char* action, EnginePhysicsObject& ball, const Vec2& direction = {0, 0}) {
    BoardEventContext context;
    context.set("TARGET", Ref<BoardActor>(ball.object().get<BoardActor>()));
    context.set("DIRECTION", direction);
    bed->content.find<Action>(action)->trigger(context);
  }

  ContentFolder folder;
  std::optional<PhysicsBed> bed;
};

}  // namespace

TEST_F(InFlight, APushDecidesWhereItGoes) {
  open(R"("Push": { "ApplyImpulseAction": { "impulseForce": 30 } },
          "PushUp": { "ApplyImpulseAction": { "condition": "No", "additionalForceConditionPairs": [
            { "condition": "No", "force": 1 }, { "condition": "Yes", "force": 20, "directionKey": "UP" }] } },
          "Fail": { "ApplyImpulseAction": { "condition": "No" } })");
  EnginePhysicsObject& ball = fly({0, 50, 0}, {5, -70, 0});
  act("Push", ball, {-1, 0});
  // The push replaces the old velocity: nothing of (5, -70) is left in (-30, 0).
  EXPECT_EQ(ball.getLinearVelocity(), Vec3(-30, 0, 0));
  act("Fail", ball, {1, 0});
  EXPECT_EQ(ball.getLinearVelocity(), Vec3(-30, 0, 0));
  act("PushUp", ball, {1, 0});
  // The action's own condition fails, yet its pairs are still tried. The first fails too, the
  // second holds and sends the ball up with 20, whatever DIRECTION says.
  EXPECT_EQ(ball.getLinearVelocity(), Vec3(0, 20, 0));
}

TEST_F(InFlight, WhatGrowsComesFreeOfWallsAndFloor) {
  open(R"("Grow": { "ModifyMassAction": { "radius": 4, "shouldModifyRadius": true, "mass": 3 } })");
  struct Case {
    Vec3 before, after;
  };
  // With radius 4 and a wall at 60 the centre ends at 60 - 4 - 0.3 = 55.7, and over a floor at 7
  // it ends at 7 + 4 + 1 = 12. A ball in the open stays where it is.
  for (const Case& c : std::vector<Case>{{{0, 50, 0}, {0, 50, 0}},
                                         {{-58, 50, 0}, {-55.7f, 50, 0}},
                                         {{58, 50, 0}, {55.7f, 50, 0}},
                                         {{58, 9, 0}, {55.7f, 12, 0}}}) {
    EnginePhysicsObject& ball = fly(c.before, {10, 20, 0});
    act("Grow", ball);
    EXPECT_LT(glm::distance(ball.object().worldPosition(), c.after), 0.01f) << c.before.x;
    EXPECT_EQ(ball.getLinearVelocity(), Vec3(10, 20, 0));
    // All cases share one bed, so a ball leaves before the next is placed.
    ball.object().destroyNow();
  }
}

// A skill may end after its hero has landed.
TEST_F(InFlight, WhatHasLandedStaysOutOfTheWorldWhenItsGroupComesBack) {
  open(R"("Back": { "ModifyCollisionGroupAction": {
          "collisionGroup": "Hero", "shouldRestartPhysicsObject": true } })");
  EnginePhysicsObject& ball = fly({0, 50, 0}, {0, 0, 0});
  act("Back", ball);
  EXPECT_TRUE(ball.isPhysicsEnabled());
  // Stands in for the landing: a restart must not undo it.
  ball.setEnabled(false);
  act("Back", ball);
  EXPECT_FALSE(ball.isPhysicsEnabled());
}
