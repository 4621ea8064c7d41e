#include "board/LittleBoard.h"
#include "heroes/buffs/BuffMan.h"
#include "monsters/hazards/BouncyCollisionHandler.h"
#include "physics/PhysicsBed.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace engine;
using namespace N_game;

namespace {

// A ball that falls on a bumper which flings at 50.
class Bumpers : public testing::Test {
 protected:
  void SetUp() override {
    add("bumper", "");
    add("along", R"(, "type": "TowardsReflection")");
    add("ruled", R"(, "shouldCheckWebbedRules": true)");
    folder.add("definitions/board.json", R"({
      "Peg": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "canHaveBuffsApplied": true } },
      "Stone": { "BuffDefinition": { "types": ["Petrified"], "durationInRounds": { "baseValue": 1 } } },
      "Calm": { "RuleDefinition": { "disableWebbedVelocityEffect": true } } })");
    bed.emplace(folder);
    SceneObject& board = SceneObject::make("Board");
    board.add<GameEventDispatcher>();
    board.add<ObjectMan>();
    board.add<BuffMan>();
    board.add<RuleMan>();
  }
  void add(const std::string& name, const std::string& more) {
    folder.add("templates/" + name + ".json", R"({ "name": "bumper", "components": [
      { "SphereCollider": { "radius": 2 } },
      { "EnginePhysicsObject": { "collisionGroup": "Peg", "collisionMask": ["Hero"] } },
      { "BouncyCollisionHandler": { "impulseMagnitude": 50)" +
                                                  more + " } }] }");
  }
  PegState& place(const char* kind) {
    SceneObject& object = bed->place(kind, {0, 0, 0}).object();
    PegState& peg = ::makePeg(object, 1, *bed->content.find<PegDefinition>("Peg"));
    bed->frames();
    return peg;
  }
  // How it leaves, having come down that fast; hardly without a bumper's help.
  Vec3 velocityAfter(const Vec3& from, const Vec3& velocity) {
    EnginePhysicsObject& ball = bed->place("ball", from);
    ball.setSpecificGravity({0, 0, 0});
    ball.setLinearVelocity(velocity);
    bed->seconds(0.2f);
    const Vec3 after = ball.getLinearVelocity();
    ball.object().destroyNow();
    return after;
  }

  ContentFolder folder;
  std::optional<PhysicsBed> bed;
};

}  // namespace

TEST_F(Bumpers, FlingStraightOffHoweverFastOneCame) {
  place("bumper");
  EXPECT_NEAR(velocityAfter({0, 6, 0}, {0, -20, 0}).y, 50, 0.5f);
  EXPECT_NEAR(velocityAfter({0, 6, 0}, {0, -90, 0}).y, 50, 0.5f);
}

TEST_F(Bumpers, MaySendOneOnAlongOnesOwnWay) {
  place("along");
  const Vec3 velocity = velocityAfter({0.5f, 6, 0}, {0, -20, 0});
  EXPECT_NEAR(glm::length(velocity), 50, 0.5f);
  EXPECT_GT(velocity.x, 40) << "it has lost its fall, and only slid off";
}

TEST_F(Bumpers, SleepAsStoneAndStayOffOnceDefeated) {
  PegState& peg = place("bumper");
  const auto* stone = bed->content.find<BuffDefinition>("Stone");
  const auto fling = [&] { return velocityAfter({0, 6, 0}, {0, -20, 0}).y; };
  BuffMan::applyBuff(stone, "", peg.boardActor(), peg.boardActor(), peg.boardActor(), 0, 1);
  EXPECT_LT(fling(), 10);
  BuffMan::removeBuff(
      {.definition = stone, .shouldRemoveAllStacks = true, .target = peg.boardActor()});
  EXPECT_GT(fling(), 40);
  peg.modifyHealth({.amount = -10, .target = peg.boardActor()}, false);
  bed->frames(2);
  EXPECT_LT(fling(), 10);
}

TEST_F(Bumpers, AreSwitchedOffByARuleWhereTheyAskForIt) {
  RuleMan::singleton()->addActiveRule(bed->content.find<RuleDefinition>("Calm"));
  place("ruled");
  EXPECT_LT(velocityAfter({0, 6, 0}, {0, -20, 0}).y, 10);
}
