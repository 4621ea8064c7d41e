#include "GameEventDiary.h"
#include "board/LittleBoard.h"
#include "heroes/HeroState.h"
#include "heroes/stats/StatEvents.h"
#include "physics/world/EnginePhysicsObject.h"

using namespace N_game;
using engine::Ref;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PegStates : public LittleBoard {
 protected:
  void SetUp() override {
    open();
    peg = makePeg("Monster").peg();  // 10 of health
  }
  void hurt(float amount) {
    peg->takeDamage({.reason = E_HealthModificationReason::Impact,
                     .amount = -amount,
                     .target = peg->boardActor()});
  }

  PegState* peg = nullptr;
};

}  // namespace

TEST_F(PegStates, AMaximumThatGrowsBringsHealthAndOneThatShrinksTakesTheSurplus) {
  struct Case {
    float health, before, after, expected;
  };
  for (const Case& change : {Case{7, 10, 15, 12}, Case{12, 15, 9, 9}, Case{12, 15, 13, 12}}) {
    peg->setHealth(change.health);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorStatModified,
                                   ActorStatModifiedData{.target = peg->boardActor(),
                                                         .type = Stat::E_Type::MaxHealth,
                                                         .previousValue = change.before,
                                                         .newValue = change.after});
    EXPECT_EQ(peg->health(), change.expected);
  }
}

TEST_F(PegStates, CountAsAliveToTheFramesEndAndFallOnce) {
  GameEventDiary diary({E_GameEvent::EGE_PegDefeated});
  hurt(12);
  hurt(1);
  EXPECT_EQ(peg->health(), 0);
  EXPECT_TRUE(peg->isAlive());
  EXPECT_THAT(diary.take(), IsEmpty());
  bed->frames(3);
  EXPECT_FALSE(peg->isAlive());
  EXPECT_THAT(diary.take(), ElementsAre("PegDefeated"));
}

TEST_F(PegStates, AreClearedAwayByMoreThanSoManyHitsAfterTheirDefeat) {
  const Ref<PegState> other = peg;
  engine::SceneObject& object = engine::SceneObject::make("Body");
  object.add<engine::SphereCollider>();
  object.add<EnginePhysicsObject>();
  peg = &::makePeg(object, 9, *other->definition());
  hurt(10);
  bed->frames();
  const auto hitsToRemove = [](int count) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_OverrideHitsToRemovePegs, count);
  };
  hitsToRemove(1);
  hitsToRemove(0);
  hitsToRemove(-1);
  for (int hit = 0; hit < 5; ++hit) peg->trackCollision();
  bed->frames();
  EXPECT_EQ(ObjectMan::getPegCount(), 2) << "it has its own count back";
  peg->trackCollision();
  other->trackCollision();
  bed->frames();
  EXPECT_EQ(ObjectMan::getPegCount(), 1);
  EXPECT_TRUE(other) << "the living don't count";
}
