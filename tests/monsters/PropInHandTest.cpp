/*
 * Checks what becomes of a prop that a monster holds as a buff: it is used when the round ends, or
 * lost when the holder is hit first. Held starts a board and finds the holder, and the tests
 * compare health or attack before and after.
 */
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "heroes/buffs/BuffMan.h"
#include "play/Player.h"

using namespace N_game;

namespace {

struct Room {
  const char* node;
  const char* buff;
};

// The first shot of an ordinary board, once the act has begun in earnest.
struct Held {
  // The buff is looked up in the player's content, so player has to stay declared before buff.
  explicit Held(const Room& room, int depth = 4)
      : player(Player::OnBoard{.node = room.node, .depth = depth, .hero = E_Hero::EH_Rogue}),
        buff(player.bed->content.find<BuffDefinition>(room.buff)) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
  }
  // Gives the first peg that carries the buff, or null when there is none.
  PegState* holder() const {
    for (PegState* peg : ObjectMan::getPegs()) {
      if (BuffMan::hasBuffApplied(peg->boardActor(), buff, "")) return peg;
    }
    return nullptr;
  }
  static HeroState& hero() { return *ObjectMan::getHeroState(); }
  static float attackOf(const PegState& peg) { return peg.getStatValue(Stat::E_Type::AttackPower); }
  // Fires the two events by hand, the PRE one first, in place of playing a shot. The frames let
  // the effect arrive.
  void endRound() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PRE_RoundEnding_MonsterBuffEffectApplication);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding_MonsterBuffEffectApplication);
    player.bed->frames(40);
  }

  Player player;
  const BuffDefinition* buff;
};

}  // namespace

TEST(PropInHand, IsUsedAfterTheShotByWhoeverWasNotBumped) {
  {
    Held pie({"Meadow", "Pie"});
    ASSERT_TRUE(pie.holder());
    const float before = Held::hero().health();
    pie.endRound();
    EXPECT_LT(Held::hero().health(), before);
    EXPECT_FALSE(pie.holder());
  }
  Held chilli({"Cellar", "Chilli"});
  PegState* eater = chilli.holder();
  ASSERT_TRUE(eater);
  const float before = Held::attackOf(*eater);
  chilli.endRound();
  EXPECT_GT(Held::attackOf(*eater), before);
}

TEST(PropInHand, IsLostWithABump) {
  {
    Held pie({"Meadow", "Pie"});
    PegState* thrower = pie.holder();
    ASSERT_TRUE(thrower);
    const float before = thrower->health();
    ObjectMan::getHeroActor()->performHit(*thrower->boardActor());
    // Read after the bump, so that only what the round's end does to the hero is compared.
    const float hero = Held::hero().health();
    EXPECT_LE(thrower->health(), before - 8) << "it wears the pie";
    pie.endRound();
    EXPECT_EQ(Held::hero().health(), hero);
  }
  Held jar({"Ruins", "StolenJar"});
  ASSERT_TRUE(jar.holder());
  BoardActor& hero = *ObjectMan::getHeroActor();
  // The hero is hurt first, so that there is health to win back from the jar.
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, -50);
  const float before = Held::hero().health();
  hero.performHit(*jar.holder()->boardActor());
  EXPECT_GT(Held::hero().health(), before + 5);
}

// Same room as above, but at depth 1 instead of 4.
TEST(PropInHand, LeavesTheFirstBoardsAlone) { EXPECT_FALSE(Held({"Meadow", "Pie"}, 1).holder()); }
