#include "engine/draw/DebugLines.h"
#include "physics/PhysicsBed.h"
#include "physics/world/EnginePhysicsHingeConstraint.h"

using namespace N_game;
using engine::Vec3;
using testing::IsEmpty;
using testing::Not;

namespace {

// A flap that hangs at its left end and falls, and one that hangs at a post's right end.
class PhysicsHinges : public testing::Test {
 protected:
  ContentFolder& write(const std::string& limits) {
    const std::string flap =
        R"({ "BoxCollider": { "size": [10, 1, 1] } }, { "EnginePhysicsObject": {
      "mass": 1, "linearAllowance": [1, 1, 0], "angularAllowance": [0, 0, 1] } },
      { "EnginePhysicsHingeConstraint": { "anchor": [-5, 0, 0])";
    return folder.add("templates/flap.json", R"({ "components": [)" + flap + limits + " } } ] }")
        .add("templates/post.json", R"({ "components": [
          { "BoxCollider": { "size": [2, 2, 2] } }, { "EnginePhysicsObject": {} } ],
          "children": [ { "name": "Flap", "position": [6, 0], "components": [)" +
                                        flap + R"(, "other": "..", "otherAnchor": [1, 0, 0])" +
                                        limits + " } } ] } ] }");
  }
  ContentFolder folder;
};

}  // namespace

TEST_F(PhysicsHinges, SwingNoFurtherThanTheirLimits) {
  const struct {
    std::string limits;
    float lowest;  // degrees
  } cases[] = {{"", -180},
               {R"(, "lowLimit": -30, "highLimit": 30)", -30},
               {R"(, "lowLimit": -60, "highLimit": 10)", -60},
               {R"(, "lowLimit": -0.5, "highLimit": 0.5)", -0.5f}};
  for (const auto& [limits, expected] : cases) {
    PhysicsBed bed(write(limits));
    const engine::SceneObject& atWorld = bed.place("flap", {5, 0, 0}).object();
    const engine::SceneObject& atPost = *bed.place("post", {20, 0, 0}).object().findChild("Flap");
    float lowestAtWorld = 0, lowestAtPost = 0;
    for (int i = 0; i < 60; ++i) {
      bed.frames();
      EXPECT_NEAR(glm::length(atWorld.worldPosition()), 5, 0.2f);
      lowestAtWorld = std::min(lowestAtWorld, std::remainder(atWorld.angle(), 360.0f));
      lowestAtPost = std::min(lowestAtPost, std::remainder(atPost.angle(), 360.0f));
    }
    EXPECT_NEAR(lowestAtWorld, expected, 3) << limits;
    EXPECT_NEAR(lowestAtPost, expected, 3) << limits;
  }
}

TEST_F(PhysicsHinges, AreGoneWithEitherBodyAndReturnWithIt) {
  PhysicsBed bed(write(""));
  engine::SceneObject& post = bed.place("post", {0, 0, 0}).object();
  engine::SceneObject& flap = *post.findChild("Flap");
  const auto& hinge = *flap.get<EnginePhysicsHingeConstraint>();
  const auto distance = [&] {
    return glm::length(flap.worldPosition() - post.worldPosition() - Vec3(1, 0, 0));
  };
  const auto swing = [&] {
    bed.seconds(0.5f);
    EXPECT_NEAR(distance(), 5, 0.2f);
  };
  swing();

  for (engine::SceneObject* side : {&post, &flap}) {
    side->get<EnginePhysicsObject>()->setEnabled(false);
    EXPECT_FALSE(hinge.physicsConstraint());
    bed.frames();
    EXPECT_EQ(bed.world().constraintCount(), 0);
    side->get<EnginePhysicsObject>()->setEnabled(true);
    flap.get<EnginePhysicsObject>()->forceRecreateInternalState();
    bed.frames();
    EXPECT_EQ(bed.world().constraintCount(), 1);
  }
}

TEST_F(PhysicsHinges, HoldNothingWhileABodyIsOutOfItsWorld) {
  PhysicsBed bed(write(""));
  EnginePhysicsObject& flap = bed.place("flap", {5, 0, 0});
  bed.frames();
  flap.collider()->setEnabled(false);
  bed.seconds(1);
  EXPECT_LT(glm::length(flap.getLinearVelocity()), 5);  // it would gather speed unseen
  flap.collider()->setEnabled(true);
  bed.seconds(0.5f);
  EXPECT_NEAR(glm::length(flap.object().worldPosition()), 5, 0.2f);
}

TEST_F(PhysicsHinges, AreShownWithTheirBodies) {
  folder.add("templates/debug.json", R"({ "components": [ { "EnginePhysicsDebug": {
    "drawingEnabled": true, "physicsWorldAlias": "BOARD" } } ] })");
  PhysicsBed bed(write(""));
  bed.place("flap", {5, 0, 0});
  bed.frames();
  EXPECT_THAT(engine::debugLines(), IsEmpty());
  bed.engine->instantiate(*bed.content.find<engine::Template>("debug"));
  bed.frames();
  EXPECT_THAT(engine::debugLines(), Not(IsEmpty()));
}
