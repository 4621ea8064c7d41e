#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContactEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/population/PegPlaceholder.h"
#include "engine/animation/Animator.h"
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

TEST_F(Habits, ACandleThatWasADuckShowsWhetherItBurns) {
  PegState& late = PegPlaceholder::createPegHelper(
      *player.bed->content.find<PegDefinition>("Candle"), 200, find("Pincushion").object().parent(),
      {0, 60, 0}, "late", {}, {});
  BoardActor& candle = *late.boardActor();
  const auto endRoundAsADuck = [&] {
    BuffMan::applyBuff(GameParams::getBuffDefinition("AsADuck"), "", &candle, &candle, &candle, 0,
                       1);
    player.bed->frames(3);
    endRound();
    player.bed->frames(30);
  };
  const engine::SceneObject& flame = *candle.object().findChild("Flame");
  endRoundAsADuck();
  EXPECT_EQ(late.getStatValue(Stat::E_Type::AttackPower), 0);
  EXPECT_NEAR(flame.scale().x, 0, 0.01);
  endRoundAsADuck();
  EXPECT_GT(late.getStatValue(Stat::E_Type::AttackPower), 0);
  EXPECT_NEAR(flame.scale().x, 1, 0.01);
}

TEST_F(Habits, WhoeverWasADuckLooksAsBefore) {
  int index = 200;
  for (const auto& [kind, change] :
       {std::pair("PaperKing", "Fall"), {"SuitOfTins", "Strip"}, {"JackInTheBox", "Open"}}) {
    BoardActor& monster = *PegPlaceholder::createPegHelper(
                               *player.bed->content.find<PegDefinition>(kind), ++index,
                               find("Pincushion").object().parent(), {0, 60, 0}, "late", {}, {})
                               .boardActor();
    player.bed->frames(5);
    auto* looks = monster.object().getInChildren<engine::Animator>();
    const std::string usual = looks->state();
    looks->setTrigger(change);
    player.bed->frames(60);
    const std::string changed = looks->state();
    EXPECT_NE(changed, usual);
    const BuffDefinition* duck = GameParams::getBuffDefinition("AsADuck");
    BuffMan::applyBuff(duck, "", &monster, &monster, &monster, 0, 1);
    player.bed->frames(3);
    BuffMan::removeBuff({.definition = duck, .shouldRemoveAllStacks = true, .target = &monster});
    player.bed->frames(3);
    EXPECT_EQ(looks->state(), changed) << kind;
  }
}

// The game is saved before the next round, and what waits for its time isn't. Whoever did it may be
// gone by then.
TEST_F(Habits, NobodyIsHeavyOrLightOrHitsHarderForLongerThanTheRound) {
  BoardActor& hero = *ObjectMan::getHeroActor();
  const auto attack = [&] {
    return hero.statCollection()->getStatValue(Stat::E_Type::AttackPower);
  };
  int index = 200;
  const auto meet = [&](const char* kind, bool isCleared) {
    PegState& peg = PegPlaceholder::createPegHelper(*player.bed->content.find<PegDefinition>(kind),
                                                    ++index, find("Pincushion").object().parent(),
                                                    {0, 60, 0}, "late", {}, {});
    const engine::Ref<BoardActor> monster(peg.boardActor());
    hero.performHit(*monster);
    if (!isCleared) return;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_OverrideHitsToRemovePegs, 0);
    monster->modifyOwnHealth(E_HealthModificationReason::Impact, -monster->health());
    peg.trackCollision();
    player.bed->frames(3);
    EXPECT_FALSE(monster);
  };
  for (const bool isCleared : {false, true}) {
    const float before = attack();
    meet("IronWeight", isCleared);
    meet("PaperMoon", isCleared);
    const float heavy = attack();
    ASSERT_GE(heavy, before + 5);
    ASSERT_TRUE(hero.findContextEntry("IS_LIGHT"));
    endRound();
    EXPECT_EQ(attack(), heavy - 5);
    EXPECT_FALSE(hero.findContextEntry("IS_LIGHT"));
  }
}

// They share a card. Who has lost pins, is Limp or has fallen doesn't speak for the others.
TEST_F(Habits, ACardTellsHowHardTheHardestHitterOfAKindHits) {
  struct Card : engine::Living {
    Card() { events.join<&Card::onUpdate>(E_GameEvent::EGE_UpdateEnemyUIAttackDisplay, this); }
    void onUpdate(const UpdateEnemyUIAttackDisplayData& update) { attack = update.newValue; }
    int attack = 0;
    Subscriptions events;
  } card;
  player.bed->frames(5);
  BoardActor& one = find("Pincushion");
  BoardActor& other =
      *PegPlaceholder::createPegHelper(*one.peg()->definition(), 200, one.object().parent(),
                                       {0, 60, 0}, "late", {}, {})
           .boardActor();
  const auto attackOf = [](const BoardActor& actor) {
    return static_cast<int>(actor.peg()->getStatValue(Stat::E_Type::AttackPower));
  };
  const auto limp = [](BoardActor& actor) {
    BuffMan::applyBuff(GameParams::getBuffDefinition("Limp"), "", &actor, &actor, &actor, 0, 1);
  };
  const int usual = attackOf(one);
  one.modifyOwnHealth(E_HealthModificationReason::Impact, -0.6F * one.health());
  EXPECT_EQ(card.attack, usual);
  limp(other);
  EXPECT_EQ(card.attack, attackOf(one));
  EXPECT_LT(card.attack, usual);
  limp(one);
  one.modifyOwnHealth(E_HealthModificationReason::Impact, -one.health());
  player.bed->frames(5);
  EXPECT_FALSE(has(one, "Limp"));
  EXPECT_EQ(card.attack, usual / 2);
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
