#include "GameEventDiary.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "board/BoardActor.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroSnowballCollisionHelper.h"
#include "heroes/WebbedCollisionHelper.h"
#include "heroes/buffs/BuffMan.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// A hero among heaps of snow.
class Snow : public testing::Test {
 protected:
  Snow() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    hero = ObjectMan::getHeroBase();
    snow = ObjectMan::getHeroModel()->object().get<HeroSnowballCollisionHelper>();
  }

  // Lets it fall on whatever of that kind is there.
  void fallOn(const char* kind) {
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (peg->definitionId() != kind || peg->health() <= 0) continue;
      hero->object().setWorldPosition(peg->object().worldPosition() + engine::Vec3(0, 9, 0));
      hero->physics()->setEnabled(false);
      hero->physics()->setEnabled(true);
      hero->physics()->setLinearVelocity({0, -40, 0});
      const float health = peg->health();
      ASSERT_TRUE(player.wait([&] { return peg->health() < health; }));
      return;
    }
    FAIL() << "no " << kind;
  }
  void apply(const char* buff, int stacks = 1) {
    BoardActor* actor = ObjectMan::getHeroActor();
    BuffMan::applyBuff(GameParams::getBuffDefinition(buff), "", actor, actor, actor, 0, stacks);
    player.bed->frames();
  }

  Player player{Player::OnBoard{"PracticeSnow"}};
  HeroBase* hero = nullptr;
  HeroSnowballCollisionHelper* snow = nullptr;
};

}  // namespace

TEST_F(Snow, ClingsHeapByHeapUntilSomethingEndsIt) {
  const float radius = hero->radius();
  GameEventDiary diary({E_GameEvent::EGE_HeroSnowballCleared});
  fallOn("SnowHeap");
  const float once = hero->radius();
  EXPECT_GT(once, radius);
  fallOn("SnowHeap");
  const float twice = hero->radius();
  EXPECT_GT(twice, once);
  EXPECT_TRUE(hero->isActive());
  apply("Melting");
  EXPECT_FLOAT_EQ(hero->radius(), once);
  EXPECT_TRUE(diary.take().empty());

  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroStuckBoostTriggered);
  EXPECT_EQ(hero->radius(), radius);
  EXPECT_EQ(diary.take().size(), 1u);
}

TEST_F(Snow, FallsOffAfterManyBumps) {
  const float radius = hero->radius();
  snow->addSnowball(1);
  for (int i = 0; i < 35; ++i) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroCollision, HeroCollisionData{});
  }
  EXPECT_GT(hero->radius(), radius) << "it lasts for 35 bumps";
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroCollision, HeroCollisionData{});
  EXPECT_EQ(hero->radius(), radius);
}

// In the ballista a skill may be used, and the hero must not drop out of it.
TEST_F(Snow, BreakingLeavesAHeroWithoutABodyWhereItIs) {
  snow->addSnowball(2);
  ASSERT_FALSE(hero->isActive());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroStuckBoostTriggered);
  EXPECT_FALSE(hero->isActive());
  EXPECT_EQ(hero->radius(), 1.5f);
}

TEST_F(Snow, SoapKeepsItAway) {
  apply("Soap");
  const float radius = hero->radius();
  fallOn("SnowHeap");
  EXPECT_EQ(hero->radius(), radius);
}

TEST_F(Snow, GlueStopsTheHeroDeadForSoManyTouches) {
  const auto* web = hero->object().get<WebbedCollisionHelper>();
  apply("Glued", 2);
  for (const int left : {1, 0}) {
    ASSERT_TRUE(web->hasWebbedBuff());
    hero->object().setWorldPosition({1, 45, 0});  // over the large peg
    hero->physics()->setEnabled(false);
    hero->physics()->setEnabled(true);
    hero->physics()->setLinearVelocity({0, -60, 0});
    ASSERT_TRUE(player.wait([&] {
      return BuffMan::getStacksOnTarget(ObjectMan::getHeroActor(), web->webbedBuffDefinition(),
                                        "") == left;
    }));
    EXPECT_LT(glm::length(hero->physics()->getLinearVelocity()), 5) << left;
    player.bed->frames(30);
  }
  EXPECT_FALSE(web->hasWebbedBuff());
}

TEST(FirstSnow, LiesOnTheBoardsOfARunInItsDays) {
  using namespace std::chrono;
  Player player;
  player.bed->clock.local = local_days(2026y / December / 1) + 12h;
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StateMap>());
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const ObjectMan::Pegs pegs = ObjectMan::getPegs();
  EXPECT_TRUE(std::any_of(pegs.begin(), pegs.end(), [](const PegState* peg) {
    return peg->definitionId() == "SnowHeap";
  })) << Profile::singleton()->lastNodeId();
}
