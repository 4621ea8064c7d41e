#include <btBulletDynamicsCommon.h>

#include "engine/objects/SceneReader.h"
#include "physics/PhysicsBed.h"

using namespace N_game;
using engine::Vec3;
using N_physics::PhysicsObject;
using testing::HasSubstr;

namespace {

class PhysicsBodies : public testing::Test {
 protected:
  ContentFolder folder;
};

float heightOf(const EnginePhysicsObject& body) { return body.object().worldPosition().y; }

}  // namespace

TEST_F(PhysicsBodies, KeepTheirOwnGravity) {
  PhysicsBed bed(folder);
  EnginePhysicsObject& ball = bed.place("ball", {0, 0, 0});
  ball.setSpecificGravity({0, 10, 0});  // before the world's first frame gives it its own
  bed.seconds(1);
  EXPECT_NEAR(heightOf(ball), 5, 0.1f);
  ball.collider()->setEnabled(false);
  bed.frames();
  ball.collider()->setEnabled(true);
  bed.frames();
  ball.forceRecreateInternalState();  // as for a hero that was stuck
  ball.resetVelocity();
  bed.seconds(1);
  EXPECT_NEAR(heightOf(ball), 10, 0.3f);
  ball.resetSpecificGravity();
  bed.seconds(1);
  EXPECT_LT(heightOf(ball), -30);
}

TEST_F(PhysicsBodies, NeverFallAsleepOnTheBoard) {
  PhysicsBed bed(folder);
  EnginePhysicsObject& peg = bed.place("peg", {0, 0, 0});
  EnginePhysicsObject& fallen = bed.place("ball", {0, 3.5f, 0});
  bed.place("peg", {20, 0, 0});
  EnginePhysicsObject& pushed = bed.place("ball", {20, 3.5f, 0});
  bed.seconds(5);
  EXPECT_NEAR(heightOf(fallen), 3.5f, 0.1f);
  peg.object().destroy();
  pushed.applyCentralImpulse({0, 50, 0});
  bed.seconds(0.2f);
  EXPECT_LT(heightOf(fallen), 2);
  EXPECT_GT(heightOf(pushed), 5);
}

TEST_F(PhysicsBodies, LeaveTheWorldWithTheirColliderAndReturnAsTheyWere) {
  PhysicsBed bed(folder);
  bed.place("peg", {0, -10, 0});
  EnginePhysicsObject& ball = bed.place("ball", {0, 0, 0});
  ball.setSpecificGravity({0, 0, 0});
  ball.setLinearVelocity({0, -20, 0});
  bed.frames();
  const auto id = ball.physicsObjectId();
  ball.collider()->setEnabled(false);
  bed.frames();
  const float height = heightOf(ball);
  bed.seconds(1);
  EXPECT_FALSE(ball.isPhysicsEnabled());
  EXPECT_EQ(heightOf(ball), height);
  ball.collider()->setEnabled(true);
  bed.frames(2);
  EXPECT_EQ(ball.physicsObjectId(), id);
  EXPECT_EQ(ball.getLinearVelocity(), Vec3(0, -20, 0));
  EXPECT_LT(heightOf(ball), height);
}

TEST_F(PhysicsBodies, StartAnewWhereTheObjectIsWhenTheyAreEnabledAgain) {
  PhysicsBed bed(folder);
  EnginePhysicsObject& ball = bed.place("ball", {0, 0, 0});
  bed.seconds(0.5f);
  const auto id = ball.physicsObjectId();
  ball.setEnabled(false);
  EXPECT_FALSE(PhysicsObject::check(id));
  ball.setLinearVelocity({9, 9, 9});
  EXPECT_EQ(ball.getLinearVelocity(), Vec3(0));
  ball.object().setPosition({7, 50, 0});
  ball.setEnabled(true);
  EXPECT_NE(ball.physicsObjectId(), id);
  EXPECT_EQ(ball.getLinearVelocity(), Vec3(0));
  bed.frames();
  EXPECT_NEAR(heightOf(ball), 50, 0.1f);
}

// The peg rises under the ball, and is never moved itself.
TEST_F(PhysicsBodies, FollowTheirObjectWhenTheyAreKinematic) {
  PhysicsBed bed(folder.add("templates/lift.json", R"({ "name": "lift", "template": "peg",
    "changes": { ".": { "set": { "EnginePhysicsObject": { "isKinematic": true } } } } })"));
  EnginePhysicsObject& lift = bed.place("lift", {0, 0, 0});
  EnginePhysicsObject& ball = bed.place("ball", {0, 3.5f, 0});
  for (int i = 1; i <= 60; ++i) {
    lift.object().setPosition({0, i * 0.25f, 0});
    bed.frames();
  }
  EXPECT_EQ(heightOf(lift), 15);
  EXPECT_GT(heightOf(ball), 18);
}

// The world plays only a part of a long frame, and of a short one now more, now less.
TEST_F(PhysicsBodies, StrikeAlikeAtEveryFrameRate) {
  PhysicsBed bed(folder.add("templates/lift.json", R"({ "name": "lift", "template": "peg",
    "changes": { ".": { "set": { "EnginePhysicsObject": { "isKinematic": true } } } } })"));
  const auto speedAfter = [&](float frame) {
    EnginePhysicsObject& lift = bed.place("lift", {0, 0, 0});
    EnginePhysicsObject& ball = bed.place("ball", {0, 8, 0});
    ball.setSpecificGravity(Vec3(0));
    bed.clock.step = frame;
    float fastest = 0;
    for (float time = 0; time < 0.5f; time += frame) {
      lift.object().setPosition({0, time * 20, 0});
      bed.frames();
      fastest = std::max(fastest, ball.getLinearVelocity().y);
    }
    lift.object().destroyNow();
    ball.object().destroyNow();
    return fastest;
  };
  const float usual = speedAfter(1 / 60.0f);
  EXPECT_GT(usual, 10);
  for (const int rate : {10, 90, 144}) {
    EXPECT_NEAR(speedAfter(1.0f / static_cast<float>(rate)), usual, usual / 10) << rate;
  }
}

TEST_F(PhysicsBodies, AreNoFasterThanTheirMaximum) {
  PhysicsBed bed(folder.add("templates/slow.json", R"({ "template": "ball", "changes": {
    ".": { "set": { "EnginePhysicsObject": {
      "maximumSpeed": 10, "overrideGravity": true } } } } })"));
  EnginePhysicsObject& ball = bed.place("slow", {0, 0, 0});
  for (const auto& [speed, expected] : {std::pair(10, 10), {20, 10}, {-5, -5}}) {
    ball.setLinearVelocity({speed, 0, 0});
    bed.frames();
    EXPECT_EQ(ball.getLinearVelocity(), Vec3(expected, 0, 0));
  }
}

TEST_F(PhysicsBodies, HaveTheShapeOfTheirCollider) {
  const struct {
    std::string collider;
    Vec3 halfSize;
  } cases[] = {
      {R"("SphereCollider": { "radius": 0.5 })", {1, 1, 1}},  // by the width alone
      {R"("BoxCollider": { "size": [4, 2, 1] })", {4, 3, 2}},
      {R"("ConvexCollider": { "points": [[-5, 0, -1], [5, 0, -1], [0, 6, 1]] })", {5, 3, 1}},
  };
  for (const auto& [collider, halfSize] : cases) {
    PhysicsBed bed(folder.add("templates/shape.json",
                              R"({ "scale": [-2, 3, 4], "components": [ { )" + collider +
                                  R"( }, { "EnginePhysicsObject": {} } ] })"));
    const EnginePhysicsObject& body = bed.place("shape", {0, 0, 0});
    btVector3 low, high;
    const btCollisionShape* shape =
        PhysicsObject::getObject(body.physicsObjectId())->rigidBody().getCollisionShape();
    shape->getAabb(btTransform::getIdentity(), low, high);
    const btVector3 half = (high - low) / 2;
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(half[i], halfSize[i], 0.09f) << collider << i;
  }
}

TEST_F(PhysicsBodies, AreInNobodysWayUntilTheyAreSwitchedOn) {
  folder.add("templates/sleeper.json", R"({ "template": "peg", "changes": { ".": { "set": {
    "EnginePhysicsObject": { "enabled": false } } } } })");
  PhysicsBed bed(folder);
  EnginePhysicsObject& sleeper = bed.place("sleeper", {0, 0, 0});
  bed.frames(2);
  EXPECT_EQ(sleeper.physicsObjectId(), N_physics::noPhysics);
  sleeper.setEnabled(true);
  EXPECT_TRUE(sleeper.isPhysicsEnabled());
}

TEST_F(PhysicsBodies, WithoutAColliderAreGivenUp) {
  PhysicsBed bed(folder);
  engine::SceneObject& object = engine::SceneObject::make("Ghost");
  object.add<EnginePhysicsObject>();
  bed.frames(3);
  EXPECT_EQ(object.get<EnginePhysicsObject>(), nullptr);
  EXPECT_THAT(bed.messages, testing::ElementsAre(HasSubstr("must have Collider")));
}

TEST_F(PhysicsBodies, AreRefusedWhenTheirContentCannotWork) {
  const std::string plane =
      R"({ "PlaneCollider": { "normal": [0, 1, 0], "distanceFromOrigin": 0 } })";
  const std::string ball = R"({ "SphereCollider": { "radius": 1 } })";
  const struct {
    std::string components, mistake;
  } cases[] = {
      {R"({ "SphereCollider": { "radius": 0 } })", "radius"},
      {R"({ "BoxCollider": { "size": [1, -1, 1] } })", "size"},
      {R"({ "ConvexCollider": { "points": [] } })", "points"},
      {R"({ "PlaneCollider": { "normal": [0, 0, 0], "distanceFromOrigin": 0 } })", "normal"},
      {plane + R"(, { "EnginePhysicsObject": { "mass": 1 } })", "a plane can't have a mass"},
      {ball + R"(, { "EnginePhysicsObject": { "mass": 1, "isKinematic": true } })", "kinematic"},
      {ball + R"(, { "EnginePhysicsObject": { "useDefaultPhysicsWorld": false } })", "worldAlias"},
      {R"({ "EnginePhysicsWorld": { "alias": "", "gravity": [0, 0, 0] } })", "alias"},
      {R"({ "EnginePhysicsHingeConstraint": {} })", "has no EnginePhysicsObject"},
      {ball + R"(, { "EnginePhysicsObject": { "mass": 1 } },
        { "EnginePhysicsHingeConstraint": { "lowLimit": 5, "highLimit": -5 } })",
       "lowLimit"},
      {ball + R"(, { "EnginePhysicsObject": { "mass": 1 } },
        { "EnginePhysicsHingeConstraint": { "other": "." } })",
       "two different bodies"},
  };
  for (const auto& [components, mistake] : cases) {
    TestBed bed(
        folder.add("templates/wrong.json", R"({ "components": [)" + components + "] }").path());
    try {
      bed.content.find<engine::Template>("wrong")->prototype();
      ADD_FAILURE() << "accepted: " << components;
    } catch (const engine::ContentError& error) {
      EXPECT_THAT(error.what(), HasSubstr(mistake));
    }
  }
}

// Nothing of what was in memory before may show in a board's play.
TEST_F(PhysicsBodies, ReplayToTheLastBit) {
  folder.add("templates/marble.json", R"({ "template": "ball", "changes": { ".": { "set": {
    "EnginePhysicsObject": { "collisionMask": ["Hero", "Peg"], "restitution": 0.9 } } } } })");
  const auto play = [&] {
    PhysicsBed bed(folder);
    std::vector<EnginePhysicsObject*> marbles;
    std::vector<float> path;
    for (int i = 0; i < 64; ++i) {
      bed.place("peg", {i % 8 * 6 + i / 8 % 2 * 3, -i / 8 * 6, 0});
      marbles.push_back(&bed.place("marble", {i % 8 * 6, 10 + i / 8 * 4, 0}));
    }
    for (int i = 0; i < 300; ++i) {
      bed.frames();
      for (const EnginePhysicsObject* marble : marbles) {
        const Vec3 at = marble->object().worldPosition();
        path.insert(path.end(), {at.x, at.y});
      }
    }
    return path;
  };
  const std::vector<float> first = play();
  std::vector<std::unique_ptr<char[]>> inTheWay;
  for (int i = 0; i < 2000; ++i) inTheWay.push_back(std::make_unique<char[]>(16 + i * 7 % 300));
  for (std::size_t i = 0; i < inTheWay.size(); i += 3) inTheWay[i].reset();
  EXPECT_TRUE(first == play());
}
