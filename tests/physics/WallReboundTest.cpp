#include "app/flow/board/StatePlaying.h"
#include "board/Game.h"
#include "heroes/HeroBase.h"
#include "physics/world/WallCollisionHandler.h"
#include "play/Player.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using engine::Vec3;

namespace {

class Walls : public testing::Test {
 protected:
  Walls() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    Game::singleton()->fireBall({55, 92, 0}, {});
    hero().setSpecificGravity({});
  }

  static EnginePhysicsObject& hero() { return *ObjectMan::getHeroBase()->physics(); }

  // What is left of a flight that the library has turned from `before` into `now` at a wall.
  Vec3 rebound(WallCollisionHandler& handler, int wall, Vec3 before, Vec3 now, Vec3 normal = {}) {
    SimulationTime::addTimeScaleModifier("test", 0);
    hero().setLinearVelocity(before);
    player.bed->frames();
    hero().setLinearVelocity(now);
    handler.onCollisionEnter({.mine = &hero(),
                              .other = Game::getDefaultPhysicsObjects()[wall],
                              .contact = {.normal = normal}});
    return hero().getLinearVelocity();
  }

  Player player{Player::OnBoard{"Meadow"}};
};

enum { Left, Right, Top };

}  // namespace

TEST_F(Walls, MendReboundsThatAreMissingOrWeak) {
  auto& handler = *hero().object().get<WallCollisionHandler>();
  const struct {
    int wall;
    Vec3 before, now, mended;
  } cases[] = {{Left, {10, -5, 0}, {-3, -5, 0}, {-9, -5, 0}},
               {Left, {10, -5, 0}, {-6, -5, 0}, {-6, -5, 0}},
               {Right, {10, -5, 0}, {2, -5, 0}, {-9, -5, 0}},
               {Right, {10, -5, 0}, {-9, 5, 0}, {-9, 5, 0}},
               {Top, {4, 20, 0}, {4, 20, 0}, {4, -18, 0}}};
  for (const auto& one : cases) {
    EXPECT_EQ(rebound(handler, one.wall, one.before, one.now), one.mended);
  }
}

TEST_F(Walls, KeepAllSpeedWhereARuleForbidsChangesOfMass) {
  RuleDefinition rule;
  rule.disableModifyMass = true;
  RuleMan::singleton()->addActiveRule(&rule);
  auto& handler = hero().object().add<WallCollisionHandler>();
  player.bed->frames();
  EXPECT_EQ(rebound(handler, Right, {10, 0, 0}, {-9.5f, 0, 0}), Vec3(-10, 0, 0));
  RuleMan::singleton()->resetActiveRules();
}

// The library alone would leave a slow hero hanging on the wall.
TEST_F(Walls, ThrowASlowHeroBack) {
  hero().setLinearVelocity({5, 0, 0});
  ASSERT_TRUE(player.wait([] { return hero().getLinearVelocity().x <= 0; }));
  player.bed->frames(5);
  EXPECT_NEAR(hero().getLinearVelocity().x, -4.5f, 0.1f);
}

// A peg beside the wall may have turned the hero round since the last frame, and who hangs on the
// wall is pushed away from it.
TEST_F(Walls, TakeNoSpeedFromAHeroWhoLeavesThem) {
  auto& handler = *hero().object().get<WallCollisionHandler>();
  for (const float before : {10, 0}) {
    EXPECT_EQ(rebound(handler, Left, {before, 0, 0}, {45, 0, 0}, {1, 0, 0}), Vec3(45, 0, 0));
  }
}
