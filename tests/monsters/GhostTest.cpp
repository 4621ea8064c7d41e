#include "board/LittleBoard.h"

using namespace engine;
using namespace N_game;

namespace {

class Ghosts : public LittleBoard {
 protected:
  void SetUp() override {
    folder.add("templates/ghost.json",
               R"({ "name": "ghost", "components": [{ "TombstoneGhostController": {
      "skullPegDefinition": ["Peg"], "tombstonePegDefinitions": ["Secretive"], "speed": 0.5,
      "onSkullArrival": ["Kill"] } }] })");
    folder.add("definitions/ghost.json", R"({ "Kill": { "DamageAction": {
      "sourceActorKey": "TARGET", "damageDerivationMethod": "ActionStat", "healthModificationReason": "Ability", "damage": { "baseValue": 99 } } } })");
    open();
    bed->clock.step = 0.1f;
  }
  Ref<SceneObject> release(const Vec3& position) {
    return &bed->engine->instantiate(*bed->content.find<Template>("ghost"), position, noRotation);
  }
};

}  // namespace

TEST_F(Ghosts, ShareOutWhatThereIsAndTheLastOneLeaves) {
  BoardActor& first = makePeg("Peg", {-20, 40, 0});
  BoardActor& second = makePeg("Peg", {20, 40, 0});
  release({0, 60, 0});
  release({0, 60, 0});
  const Ref<SceneObject> third = release({0, 60, 0});
  bed->frames(19);
  ASSERT_TRUE(third);
  EXPECT_GT(third->worldPosition().y, 80) << "up and away";
  bed->frames(6);
  EXPECT_FALSE(third);
  EXPECT_EQ(first.health() + second.health(), 0);
}

TEST_F(Ghosts, ChooseAnewWhenTheirTargetFalls) {
  BoardActor& skull = makePeg("Peg", {20, 40, 0});
  const Ref<SceneObject> ghost = release({0, 60, 0});
  bed->frames(10);
  skull.peg()->setHealth(0);
  BoardActor& next = makePeg("Peg", {-20, 40, 0});
  bed->frames(12);
  EXPECT_TRUE(ghost);
  EXPECT_GT(next.health(), 0);
  bed->frames(10);
  EXPECT_EQ(next.health(), 0);
}

TEST_F(Ghosts, ArriveHoweverLongAFrameTakes) {
  BoardActor& skull = makePeg("Peg", {20, 40, 0});
  const Ref<SceneObject> ghost = release({0, 60, 0});
  bed->clock.step = 5;
  bed->frames(2);
  EXPECT_FALSE(ghost);
  EXPECT_EQ(skull.health(), 0);
}
