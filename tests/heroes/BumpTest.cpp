/*
 * Plays a real board to see what a bump costs. Each performHit() takes the striker's attack from
 * the one struck and nothing from the striker, so a full bump takes two calls.
 */
#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroState.h"
#include "play/Player.h"

using namespace N_game;

TEST(Bumps, CostBothWhatTheOtherIsWorth) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  Player::undressHero();
  BoardActor* hero = ObjectMan::getHeroActor();
  BoardActor* monster = nullptr;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->isMonster()) monster = peg->boardActor();
  }
  ASSERT_TRUE(monster);
  const auto setAttack = [](BoardActor& actor, float attack) {
    actor.statCollection()->getStat(Stat::E_Type::AttackPower)->setBaseValue(attack);
  };
  setAttack(*hero, 2);
  setAttack(*monster, 3);
  // Read back rather than taken as 3, since the value in play may differ from the base that was
  // set.
  const float strength = monster->statCollection()->getStatValue(Stat::E_Type::AttackPower);
  const float heroHealth = hero->health(), monsterHealth = monster->health();
  hero->performHit(*monster);
  EXPECT_EQ(monster->health(), monsterHealth - 2);
  EXPECT_EQ(hero->health(), heroHealth);
  monster->performHit(*hero);
  EXPECT_EQ(hero->health(), heroHealth - strength);

  // A monster without health must no longer hurt the hero, even when its hit is still carried out.
  monster->peg()->setHealth(0);
  player.bed->frames();
  monster->performHit(*hero);
  EXPECT_EQ(hero->health(), heroHealth - strength) << "it has fallen";
}
