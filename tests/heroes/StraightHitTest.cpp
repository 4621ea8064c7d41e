#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "board/events/ContactEvents.h"
#include "board/pegs/PegState.h"
#include "board/population/PegPlaceholder.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"

using namespace N_game;

namespace {

PegState& first(bool isMonster) {
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg->isMonster() == isMonster && peg->health() > 0) return *peg;
  }
  throw std::runtime_error("nobody like that on this board");
}

float lostBy(BoardActor& target, BoardActor& source) {
  const float before = target.health();
  source.performHit(target);
  return before - target.health();
}

}  // namespace

TEST(StraightHit, CountsTwiceAndIsFreeUntilSomethingIsTouched) {
  Player player(Player::OnBoard{.node = "Meadow", .depth = 1});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(5);
  BoardActor& hero = *ObjectMan::getHeroActor();
  BoardActor& monster = *first(true).boardActor();

  EXPECT_EQ(lostBy(hero, monster), 0);
  const float straight = lostBy(monster, hero);
  EXPECT_GT(straight, 0);
  EXPECT_GT(lostBy(hero, monster), 0);
  EXPECT_LT(lostBy(monster, hero), straight);
}

// Soap is kept for the first bump that would hurt. Whoever is caught at a monster isn't hurt for as
// long as that lasts: its third bump of a shot is its last one.
TEST(StraightHit, NeedsNoSoapAndAMonsterTiresOfBumps) {
  Player player(Player::OnBoard{.node = "Meadow", .depth = 1});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(5);
  BoardActor& hero = *ObjectMan::getHeroActor();
  BoardActor& monster = *first(true).boardActor();
  monster.peg()->setHealth(1000);
  const BuffDefinition* soap = GameParams::getBuffDefinition("Soap");
  BuffMan::applyBuff(soap, soap->name(), &hero, &hero, &hero, 0, 1);
  const auto bump = [&] {
    const float before = hero.health();
    for (const auto event :
         {E_GameEvent::EGE_ActorPerformHit, E_GameEvent::EGE_ActorPostPerformHit}) {
      for (const auto& [source, target] : {std::pair(&hero, &monster), {&monster, &hero}}) {
        GameEventDispatcher::fireEvent(event,
                                       ActorPerformHitData{.source = source,
                                                           .target = target,
                                                           .sourcePhysics = source->physics(),
                                                           .targetPhysics = target->physics()});
      }
    }
    return before - hero.health();
  };
  EXPECT_EQ(bump(), 0) << "straight";
  EXPECT_EQ(bump(), 0) << "soap";
  EXPECT_GT(bump(), 0);
  EXPECT_EQ(bump(), 0) << "tired";
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  EXPECT_GT(bump(), 0) << "rested";
}

TEST(StraightHit, EndsAtAPeg) {
  Player player(Player::OnBoard{.node = "Meadow", .depth = 1});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(5);
  BoardActor& hero = *ObjectMan::getHeroActor();
  hero.performHit(*first(false).boardActor());
  EXPECT_GT(lostBy(hero, *first(true).boardActor()), 0);
}
