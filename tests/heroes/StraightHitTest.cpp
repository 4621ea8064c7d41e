#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "play/Player.h"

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

TEST(StraightHit, EndsAtAPeg) {
  Player player(Player::OnBoard{.node = "Meadow", .depth = 1});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(5);
  BoardActor& hero = *ObjectMan::getHeroActor();
  hero.performHit(*first(false).boardActor());
  EXPECT_GT(lostBy(hero, *first(true).boardActor()), 0);
}
