#include "TestBed.h"
#include "board/BoardActor.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "board/events/ContactEvents.h"
#include "physics/world/SimulationTime.h"

using namespace N_game;

namespace {

class Collisions : public testing::Test {
 protected:
  Collisions() { bed.clock.step = 0.1f; }
  ~Collisions() override { SimulationTime::reset(); }

  static BoardActor& make(float cooldown) {
    BoardActor& actor = engine::SceneObject::make("Actor").add<BoardActor>();
    actor.setCollisionCooldown(cooldown);
    return actor;
  }
  bool enter(BoardActor& one, BoardActor& other) {
    return coordinator.submitOnEnter({.actor0 = &one, .actor1 = &other});
  }
  bool exit(BoardActor& one, BoardActor& other) {
    return coordinator.submitOnExit({.actor0 = &one, .actor1 = &other});
  }
  bool collide(BoardActor& one, BoardActor& other) {
    return coordinator.submitCollision({.actor0 = &one, .actor1 = &other});
  }

  ContentFolder folder;
  TestBed bed{folder.path()};
  BoardCollisionCoordinator& coordinator =
      engine::SceneObject::make("Board").add<BoardCollisionCoordinator>();
  BoardActor &hero = make(0), &peg = make(0);
};

}  // namespace

TEST_F(Collisions, OnlyTheFirstReportOfAPairCounts) {
  EXPECT_FALSE(exit(hero, peg));
  EXPECT_TRUE(enter(hero, peg));
  EXPECT_FALSE(enter(peg, hero));
  EXPECT_TRUE(collide(hero, peg));
  EXPECT_FALSE(collide(peg, hero));
  bed.frames(2);
  EXPECT_FALSE(enter(peg, hero));  // still touching
  EXPECT_TRUE(exit(peg, hero));
  EXPECT_FALSE(exit(hero, peg));
  EXPECT_TRUE(enter(peg, hero));
}

TEST_F(Collisions, TheLongerCooldownOfAPairRunsOnTheBoardsClock) {
  const float speed = SimulationTime::getSimulationSpeed();
  bed.clock.step = 0.1f / speed;
  BoardActor &quick = make(0.2f), &slow = make(0.5f);
  for (const bool isFrozen : {true, false}) {
    if (isFrozen) SimulationTime::addTimeScaleModifier("test", 0);
    enter(quick, slow), collide(slow, quick), exit(quick, slow);
    enter(hero, peg), collide(hero, peg), exit(hero, peg);
    bed.frames(isFrozen ? 30 : 3);
    EXPECT_FALSE(enter(slow, quick));
    EXPECT_FALSE(collide(slow, quick));
    EXPECT_TRUE(enter(hero, peg) && collide(hero, peg) && exit(hero, peg));  // without a cooldown
    SimulationTime::reset();
  }
  bed.frames(3);
  EXPECT_TRUE(enter(slow, quick) && collide(slow, quick));
}

TEST_F(Collisions, ThoseOfAnActorThatIsGoneAreForgotten) {
  peg.setCollisionCooldown(100);
  enter(hero, peg), collide(hero, peg);
  coordinator.forget(peg);
  EXPECT_FALSE(exit(hero, peg));
  EXPECT_TRUE(enter(hero, peg) && collide(hero, peg));
}
