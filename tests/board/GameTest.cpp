#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/pegs/PegState.h"
#include "board/pegs/PegTally.h"
#include "engine/draw/Camera.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/SimParams.h"

using namespace N_game;

namespace {

// On a board whose first round has begun.
class OnBoard : public testing::Test {
 protected:
  OnBoard() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  static HeroBase& hero() { return *ObjectMan::getHeroBase(); }
  static bool isFlying() { return hero().isActive(); }
  static void letFall(const engine::Vec3& from) {
    Game::singleton()->removeBall();
    Game::singleton()->fireBall(from, {});
  }

  Player player{Player::OnBoard{"Meadow"}};
};

struct FloorDiary : engine::Living {
  FloorDiary() {
    events.join<&FloorDiary::onHeroReachedFloor>(E_GameEvent::EGE_HeroReachedFloor, this);
  }
  void onHeroReachedFloor(const EventArgs& args) {
    hits.push_back(args.get<HeroReachedFloorData>().hitCushion ? "cushion" : "floor");
  }
  std::vector<std::string> hits;
  N_application::Subscriptions events;
};

}  // namespace

TEST_F(OnBoard, AShotEndsOnTheFloorAndTheNextRoundBegins) {
  FloorDiary diary;
  EXPECT_FALSE(isFlying()) << "it sits in the ballista";
  player.tap(engine::Key::Space);
  ASSERT_TRUE(player.wait(isFlying));
  ASSERT_TRUE(player.wait([] { return !isFlying(); }));
  EXPECT_EQ(diary.hits.size(), 1u);
  EXPECT_TRUE(player.wait([] { return Profile::singleton()->getCurrentRoundIndex() == 2; }));
}

TEST_F(OnBoard, TheHeroIsDownWhenItHasSunkIntoTheFloor) {
  FloorDiary diary;
  const float line = hero().radius() - 2;
  letFall({0, line + 0.2f, 0});
  player.bed->frames();
  EXPECT_TRUE(isFlying());
  letFall({0, line - 0.1f, 0});
  player.bed->frames();
  EXPECT_FALSE(isFlying());
  EXPECT_THAT(diary.hits, testing::ElementsAre("floor"));
}

TEST_F(OnBoard, AnOpenCushionCatchesTheHeroAndHealsOneThatHasNoHealthLeft) {
  FloorDiary diary;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_CushionOpened);
  ObjectMan::getHeroActor()->modifyOwnHealth(E_HealthModificationReason::Impact,
                                             -hero().state().health());
  letFall({ObjectMan::getCushion()->worldPosition().x, -5, 0});
  player.bed->frames();
  EXPECT_THAT(diary.hits, testing::ElementsAre("cushion"));
  EXPECT_EQ(hero().state().health(), GameParams::definition().exitHeal);
}

TEST_F(OnBoard, InFlightThePictureComesNearerAsLongAsItShowsTheWholeWidth) {
  const auto seenInFlight = [&](glm::ivec2 window) {
    player.bed->display.size = window;
    letFall({50, 70, 0});
    player.bed->frames(40);
    return engine::Camera::main()->view();
  };
  const float height = engine::Camera::main()->view().size().y;
  EXPECT_LT(seenInFlight({1280, 720}).size().y, height * 0.9f);
  const engine::Rect upright = seenInFlight({720, 1280});
  EXPECT_LT(upright.least.x, SimParams::wallDistance());
  EXPECT_GT(upright.most.x, -SimParams::wallDistance());
}

// In the ballista, where it hangs below an object of the board, and on its flight.
TEST_F(OnBoard, TheHeroOutlivesTheBoard) {
  for (const bool flies : {false, true}) {
    if (flies) letFall({0, 50, 0});
    player.bed->open("empty");
    ASSERT_TRUE(ObjectMan::getHeroBase());
    EXPECT_FALSE(isFlying());
    player.bed->open("game");
  }
}

TEST_F(OnBoard, KeysForTestingWorkOnlyWhereTheyAreAllowed) {
  for (const bool areAllowed : {false, true}) {
    TestDefinition test;
    test.disableDebugCheats = !areAllowed;
    GameParams::init(&GameParams::definition(), &test);
    player.bed->hands.press(engine::Key::LeftControl);
    player.tap(engine::Key::Y);
    EXPECT_EQ(ObjectMan::hasDefeatedRequiredEnemies(), areAllowed);
    player.tap(engine::Key::V);
    EXPECT_EQ(GameParams::disableHealthBars(), areAllowed);
    player.tap(engine::Key::V);
    EXPECT_FALSE(GameParams::disableHealthBars());
    GameParams::init(&GameParams::definition(), nullptr);
  }
}

TEST_F(OnBoard, AScarabSitsOnlyWhereNobodyIsAndThePegStays) {
  std::vector<int> free;
  for (PegState* peg : ObjectMan::getPegs()) {
    const bool isFree = peg->isScarabPerch() && free.size() < 2;
    if (isFree) free.push_back(peg->index());
    peg->setScarabTarget(!isFree);
  }
  ASSERT_EQ(free.size(), 2u);
  EXPECT_EQ(Game::getRandomScarabPerch(free[0]), free[1]);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyPublished,
                                 PegTallyPublishedData{.pegsDefeated = {{.pegIndex = free[1]}}});
  EXPECT_EQ(Game::getRandomScarabPerch(free[0]), -1);
}

TEST_F(OnBoard, AFallenMonsterIsAPlainPegUntilTheTally) {
  PegState* monster = ObjectMan::getNearestMonsterPeg({0, 90, 0});
  const int index = monster->index();
  monster->takeDamage({.reason = E_HealthModificationReason::Impact,
                       .amount = -99,
                       .instigator = ObjectMan::getHeroActor(),
                       .source = ObjectMan::getHeroActor(),
                       .target = monster->boardActor()});
  EXPECT_TRUE(monster->isAlive()) << "until the frame's end";
  player.bed->frames(3);
  EXPECT_FALSE(monster->isAlive());
  EXPECT_TRUE(monster->isPhysicsEnabled());
  EXPECT_EQ(monster->boardActor()->physics()->collisionGroup(), CollisionGroup::Peg);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyRequested, false);
  EXPECT_TRUE(player.wait([&] { return !ObjectMan::getPeg(index); }));
}
