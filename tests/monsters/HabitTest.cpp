#include "GameEventDiary.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContactEvents.h"
#include "board/population/PegPlaceholder.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// A board with a bubble pipe, two who may get its bubbles, a trunk and a pudding.
class Habits : public testing::Test {
 protected:
  Habits() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  static BoardActor& find(const char* kind) {
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (peg->definitionId() == kind) return *peg->boardActor();
    }
    throw std::runtime_error(std::string("no ") + kind);
  }
  static bool has(const BoardActor& actor, const char* buff) {
    return BuffMan::hasBuffApplied(&actor, GameParams::getBuffDefinition(buff), "");
  }
  static void endRound() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding_MonsterBuffEffectApplication);
  }

  Player player{Player::OnBoard{.node = "PracticeVisitors"}};
};

}  // namespace

TEST_F(Habits, ABubbleEnclosesAFriendAndPopsAtTheFirstHit) {
  player.bed->frames(3);
  BoardActor& pipe = find("BubblePipe");
  BoardActor& enclosed =
      has(find("Pincushion"), "InABubble") ? find("Pincushion") : find("KnittingBasket");
  ASSERT_TRUE(has(enclosed, "InABubble"));
  EXPECT_FALSE(has(pipe, "InABubble"));
  const auto* around = enclosed.object().findChild("Bubble");
  BoardActor* bubble = around ? around->get<BoardActor>() : nullptr;
  ASSERT_TRUE(bubble);
  EXPECT_EQ(bubble->object().worldPosition(), enclosed.object().worldPosition());

  const engine::Ref<BoardActor> skin(bubble);
  const float health = enclosed.peg()->health();
  ObjectMan::getHeroActor()->performHit(*bubble);
  player.bed->frames(3);
  EXPECT_FALSE(skin);
  EXPECT_FALSE(has(enclosed, "InABubble"));
  EXPECT_EQ(enclosed.peg()->health(), health);
}

TEST_F(Habits, AnHourglassTurnsForItsFriendsOnly) {
  PegState& hourglass = PegPlaceholder::createPegHelper(
      *player.bed->content.find<PegDefinition>("Hourglass"), 200,
      find("Pincushion").object().parent(), {0, 60, 0}, "late", {}, {});
  constexpr float hurt = 15;
  std::vector<PegState*> monsters;
  for (PegState* peg : ObjectMan::getPegs()) {
    if (!peg->isMonster()) continue;
    peg->setHealth(hurt);
    monsters.push_back(peg);
  }
  const auto healed = [&] {
    for (int round = 0; round < 3; ++round) {
      endRound();
      player.bed->frames(3);
    }
    return std::ranges::count_if(monsters,
                                 [](const PegState* peg) { return peg->health() > hurt; });
  };
  EXPECT_EQ(healed(), 2);
  EXPECT_EQ(hourglass.health(), hurt);
  for (PegState* peg : monsters) peg->setHealth(peg == &hourglass ? hurt : 0);
  EXPECT_EQ(healed(), 0) << "alone it would heal itself faster than some can hit it";
}

TEST_F(Habits, MothsMoveOnToAFriendWhoseWoolTheyShow) {
  BoardActor& eaten = find("Pincushion");
  BoardActor& friendOfIt = find("KnittingBasket");
  const auto showsHoles = [](const BoardActor& actor) {
    return actor.object().findChild("Holes")->isActive();
  };
  BuffMan::applyBuff(GameParams::getBuffDefinition("Spotted"), "", &eaten, &eaten, &eaten, 0, 1);
  EXPECT_TRUE(showsHoles(eaten));
  EXPECT_FALSE(showsHoles(friendOfIt));
  eaten.modifyOwnHealth(E_HealthModificationReason::Impact, -eaten.peg()->health());
  player.bed->frames(3);
  EXPECT_TRUE(has(friendOfIt, "Spotted"));
  EXPECT_TRUE(showsHoles(friendOfIt));

  PegState& late = PegPlaceholder::createPegHelper(
      *player.bed->content.find<PegDefinition>("NestingDollSmall"), 200,
      friendOfIt.object().parent(), {0, 60, 0}, "late", {}, {});
  BoardActor& doll = *late.boardActor();
  BuffMan::applyBuff(GameParams::getBuffDefinition("Spotted"), "", &doll, &doll, &doll, 0, 1);
  EXPECT_TRUE(showsHoles(doll)) << "also one that came out of another";
}

TEST_F(Habits, ATrunkTurnsTheNearestMonsterIntoADuckForARound) {
  BoardActor& trunk = find("CostumeTrunk");
  const auto* nearest = ObjectMan::getNearestMonsterPeg(trunk.object().worldPosition());
  BoardActor& monster = *nearest->boardActor();
  const auto isItself = [&] { return monster.object().findChild("Look")->isActive(); };
  ObjectMan::getHeroActor()->performHit(trunk);
  player.bed->frames(3);
  EXPECT_FALSE(isItself());
  EXPECT_EQ(monster.physics()->collisionGroup(), CollisionGroup::None);
  endRound();
  player.bed->frames(3);
  EXPECT_TRUE(isItself());
  EXPECT_EQ(monster.physics()->collisionGroup(), CollisionGroup::Monster);
}

// The game is saved before the next round, and what waits for its time isn't.
TEST_F(Habits, NobodyIsHeavyOrHitsHarderForLongerThanTheRound) {
  PegState& weight = PegPlaceholder::createPegHelper(
      *player.bed->content.find<PegDefinition>("IronWeight"), 200,
      find("Pincushion").object().parent(), {0, 60, 0}, "late", {}, {});
  BoardActor& hero = *ObjectMan::getHeroActor();
  const auto attack = [&] {
    return hero.statCollection()->getStatValue(Stat::E_Type::AttackPower);
  };
  const float before = attack();
  hero.performHit(*weight.boardActor());
  const float heavy = attack();
  ASSERT_GE(heavy, before + 5);
  endRound();
  EXPECT_EQ(attack(), heavy - 5);
}

// They share a card, and each has lost pins of its own.
TEST_F(Habits, NoPincushionSpeaksForAnother) {
  player.bed->frames(5);
  BoardActor& hurt = find("Pincushion");
  PegPlaceholder::createPegHelper(*hurt.peg()->definition(), 200, hurt.object().parent(),
                                  {0, 60, 0}, "late", {}, {});
  BoardActor& hero = *ObjectMan::getHeroActor();
  for (int bump = 0; bump < 3; ++bump) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorPostPerformHit,
                                   ActorPerformHitData{.source = &hero,
                                                       .target = &hurt,
                                                       .sourcePhysics = hero.physics(),
                                                       .targetPhysics = hurt.physics()});
  }
  GameEventDiary told({E_GameEvent::EGE_UpdateEnemyUIAttackDisplay});
  endRound();
  EXPECT_THAT(told.take(), testing::IsEmpty());
  hurt.modifyOwnHealth(E_HealthModificationReason::Impact, -hurt.health());
  EXPECT_THAT(told.take(), testing::SizeIs(1)) << "the one that is left, for itself";
  endRound();
  EXPECT_THAT(told.take(), testing::IsEmpty());
}

TEST_F(Habits, WhoFallsTakesTheLimpnessOfTheOthersFromNoCard) {
  player.bed->frames(5);
  BoardActor& basket = find("KnittingBasket");
  PegPlaceholder::createPegHelper(*basket.peg()->definition(), 200, basket.object().parent(),
                                  {0, 60, 0}, "late", {}, {});
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->definition() != basket.peg()->definition()) continue;
    BoardActor* actor = peg->boardActor();
    BuffMan::applyBuff(GameParams::getBuffDefinition("Limp"), "", actor, actor, actor, 0, 1);
  }
  GameEventDiary told({E_GameEvent::EGE_UpdateEnemyUIAttackDisplay});
  basket.modifyOwnHealth(E_HealthModificationReason::Impact, -basket.health());
  player.bed->frames(5);
  EXPECT_FALSE(has(basket, "Limp"));
  EXPECT_THAT(told.take(), testing::IsEmpty());
}

// Some boards leave them where hardly any shot does them harm.
TEST_F(Habits, NobodyHidesForEverBehindALidOrABroom) {
  engine::SceneObject* board = find("Pincushion").object().parent();
  const auto place = [&](const char* kind, int index) {
    return PegPlaceholder::createPegHelper(*player.bed->content.find<PegDefinition>(kind), index,
                                           board, {0, 60, 0}, kind, {}, {})
        .boardActor();
  };
  const BoardActor& jack = *place("JackInTheBox", 200);
  const BoardActor& scarecrow = *place("Scarecrow", 201);
  const auto beginRounds = [](int count) {
    for (; count > 0; --count) GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
  };
  beginRounds(7);
  EXPECT_TRUE(has(jack, "BoxIsShut"));
  EXPECT_FALSE(has(scarecrow, "General_Poisoned"));
  beginRounds(1);
  EXPECT_FALSE(has(jack, "BoxIsShut"));
  EXPECT_TRUE(has(scarecrow, "General_Poisoned"));
}

// Whoever bounces in the light is burnt as often as the card says: once a ray.
TEST_F(Habits, ARayBurnsOnlyOnce) {
  BoardActor& light = find("Pincushion");
  BoardEventContext context;
  context.set("SOURCE", engine::Ref<BoardActor>(&light));
  context.set("INSTIGATOR", engine::Ref<BoardActor>(&light));
  context.set("LEVEL", 30);  // more than the cardboard holds off
  context.set("DIRECTION", engine::Vec2(0, 1));
  player.bed->content.find<Action>("RayBurns")->trigger(context);
  engine::SceneObject* object = player.bed->engine->findRoot("Ray");
  ASSERT_TRUE(object);
  auto* ray = object->get<BoardActor>();
  player.bed->frames(2);
  BoardActor& hero = *ObjectMan::getHeroActor();
  const float before = hero.health();
  ray->performHit(hero);
  player.bed->frames(2);
  const float burnt = hero.health();
  EXPECT_LT(burnt, before);
  ray->performHit(hero);
  player.bed->frames(2);
  EXPECT_EQ(hero.health(), burnt);
}
