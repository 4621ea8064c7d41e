#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "engine/draw/Camera.h"
#include "heroes/HeroBase.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"

using namespace N_game;
using engine::Vec2;
using engine::Vec3;

namespace {

// A hero in the air, steered by hand.
class Steering : public testing::Test {
 protected:
  Steering() : player(Player::OnBoard{"Meadow"}) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    ObjectMan::getHeroBase()->object().setParent(nullptr);  // out of the bow
    Game::singleton()->fireBall({0, 80, 0}, {10, 0, 0});
    player.bed->frames();
  }
  static void steer(float speed) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_OverrideMovementControl, speed);
  }
  static Vec3 place() { return ObjectMan::getHeroBase()->object().worldPosition(); }
  static EnginePhysicsObject& body() { return *ObjectMan::getHeroBase()->physics(); }
  void pointAt(Vec3 where) {
    player.bed->hands.moveMouse(engine::Camera::main()->toPixels(where));
    player.bed->frames(2);
  }

  Player player;
};

}  // namespace

TEST_F(Steering, FollowsTheCursorThroughEverythingAndEndsWithAKick) {
  pointAt({55, 50, 0});
  steer(0.5f);
  const Vec3 before = place();
  player.bed->frames(30);
  EXPECT_NEAR(glm::distance(before, place()), 15, 0.6f);
  EXPECT_FALSE(body().isPhysicsEnabled());
  steer(0);
  EXPECT_TRUE(body().isPhysicsEnabled());
  EXPECT_GT(body().getLinearVelocity().x, 40);
  EXPECT_LT(body().getLinearVelocity().y, 0);
}

TEST_F(Steering, GoesTheWayOfKeysOrStick) {
  steer(0.5f);
  player.bed->hands.press(engine::Key::A);
  player.bed->frames(20);
  EXPECT_LT(place().x, -8);
  player.bed->hands.release(engine::Key::A);
  player.bed->hands.plugInPad();
  player.bed->hands.tilt(engine::PadAxis::LeftX, 1);
  player.bed->frames(2);
  const float left = place().x;
  player.bed->frames(20);
  EXPECT_NEAR(place().x - left, 10, 0.6f);
}

TEST_F(Steering, StandsStillBehindAMenu) {
  pointAt({40, 50, 0});
  steer(0.5f);
  OpenMenus::Entry map;
  map.open(Menu::Map);
  const Vec3 before = place();
  player.bed->frames(10);
  EXPECT_EQ(place(), before);
  map.close();
  player.bed->frames(10);
  EXPECT_NE(place(), before);
}

TEST_F(Steering, NeverLeadsOutOfTheBoard) {
  struct Case {
    engine::Key key;
    Vec2 least, most;
  };
  for (const Case& c :
       {Case{engine::Key::A, {-59, 0}, {-55, 110}}, Case{engine::Key::D, {55, 0}, {59, 110}},
        Case{engine::Key::W, {-60, 100}, {60, 107}}}) {
    steer(3);
    player.bed->hands.press(c.key);
    player.bed->frames(60);
    player.bed->hands.release(c.key);
    steer(0);
    EXPECT_TRUE(place().x > c.least.x && place().x < c.most.x) << place().x;
    EXPECT_TRUE(place().y > c.least.y && place().y < c.most.y) << place().y;
    player.bed->frames(30);
    EXPECT_LT(std::abs(place().x), 59);
    EXPECT_LT(place().y, 108);
  }
}

// Whoever lent the wings takes them back too late.
TEST_F(Steering, DoesNotBringBackAHeroWhoHasLanded) {
  steer(0.5f);
  steer(0);
  Game::singleton()->removeBall();
  steer(0);
  EXPECT_FALSE(body().isPhysicsEnabled());
}
