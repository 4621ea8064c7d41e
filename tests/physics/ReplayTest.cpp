#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroBase.h"
#include "physics/PhysicsBed.h"
#include "play/Player.h"

// The same board, aim and frame times give the same bounces to the last bit. Seeds that players
// share, and every test that shoots, lean on it.

using namespace N_game;

namespace {

// Where the ball was, bit by bit, each time that it met something.
class Bounces : public engine::Living {
 public:
  explicit Bounces(EnginePhysicsObject& ball) {
    ball.addOnEnterListener(EnginePhysicsObject::OnEnterDelegate::to<&Bounces::onEnter>(this));
  }
  std::string text;
  int count = 0;

 private:
  void onEnter(const CollisionInfo& contact) {
    const engine::Vec3& place = contact.contact.position;
    char line[80];
    std::snprintf(line, sizeof line, "%s %a %a\n", contact.other->object().name().c_str(), place.x,
                  place.y);
    text += line;
    ++count;
  }
};

std::uint64_t fingerprint(const std::string& text) {
  std::uint64_t sum = 0xcbf29ce484222325;
  for (const unsigned char letter : text) sum = (sum ^ letter) * 0x100000001b3;
  return sum;
}

}  // namespace

// Should this ever fail without a change to the physics, a compiler or a library computes floats
// differently, and shots no longer replay between players.
TEST(Replay, ALongShotIsPinned) {
  ContentFolder folder;
  for (const auto& [name, normal] : {std::pair{"floor", "[0, 1, 0]"},
                                     {"ceiling", "[0, -1, 0]"},
                                     {"left", "[1, 0, 0]"},
                                     {"right", "[-1, 0, 0]"}}) {
    folder.add(std::string("templates/") + name + ".json", std::string(R"({ "name": ")") + name +
                                                               R"(", "components": [
      { "PlaneCollider": { "normal": )" + normal + R"( } },
      { "EnginePhysicsObject": { "collisionGroup": "World", "collisionMask": ["Hero"],
                                 "restitution": 1 } } ] })");
  }
  folder.add("templates/block.json", R"({ "name": "block", "components": [
    { "BoxCollider": { "size": [6, 4, 6] } },
    { "EnginePhysicsObject": { "collisionGroup": "Peg", "collisionMask": ["Hero"],
                               "restitution": 1 } } ] })");
  folder.add("templates/bouncy.json", R"({ "name": "ball", "template": "ball", "changes": {
    ".": { "set": { "EnginePhysicsObject": { "restitution": 0.97 } } } } })");
  PhysicsBed bed(folder);
  bed.place("floor", {0, 0, 0});
  bed.place("ceiling", {0, 108, 0});
  bed.place("left", {-60, 0, 0});
  bed.place("right", {60, 0, 0});
  for (int i = 0; i < 60; ++i) {
    const engine::Vec3 place(static_cast<float>(i % 10) * 11 - 50 + static_cast<float>(i % 3),
                             8 + static_cast<float>(i / 10) * 12, 0);
    bed.place(i % 4 ? "peg" : "block", place);
  }
  EnginePhysicsObject& ball = bed.place("bouncy", {-3, 95, 0});
  ball.applyCentralImpulse({31, -200, 0});
  Bounces bounces(ball);
  for (int frame = 0; frame < 600; ++frame) {
    bed.clock.step = frame % 3 ? 1 / 60.0f : 1 / 47.0f;  // frames are never all alike
    bed.frames();
  }
  EXPECT_GT(bounces.count, 30);
  EXPECT_EQ(fingerprint(bounces.text), 2319976431340588744u) << bounces.text;
}

TEST(Replay, TheSameShotOnTheSameBoardMeetsTheSamePegs) {
  const auto shoot = [] {
    Player player(Player::OnBoard{"Practice"});
    EXPECT_TRUE(player.reaches<StatePlaying>());
    player.bed->hands.press(engine::Key::D);
    player.bed->frames(40);
    player.bed->hands.release(engine::Key::D);
    player.tap(engine::Key::Space);
    Bounces bounces(*ObjectMan::getHeroBase()->physics());
    player.bed->frames(900);
    EXPECT_GT(bounces.count, 0);
    return bounces.text;
  };
  EXPECT_EQ(shoot(), shoot());
}
