/*
 * Triggers actions that change health, mana and gold or ask for a hit, and compares the totals
 * afterwards. The steps within a test build on one another, so each expected number includes what
 * the earlier actions did.
 */
#include "heroes/ActionBoard.h"

using namespace N_game;
using testing::ElementsAre;

namespace {

class Resources : public ActionBoard {};

}  // namespace

TEST_F(Resources, HealAndFillTheHero) {
  open(
      R"("Heal": { "HealAction": { "healDerivationMethod": "ActionStat", "heal": { "baseValue": 4 },
                                    "scalesWithStackCount": true, "healthModificationReason": "Buff" } },
          "Leech": { "HealAction": { "healDerivationMethod": "SourceActorStat", "healthModificationReason": "Buff" } },
          "Fill": { "GrantManaAction": { "grantManaDerivationMethod": "ActionStat", "mana": { "baseValue": 5 },
                                         "heroBuff_InvertAmountIfActive": "Drain" } },
          "Drain": { "BuffDefinition": {} })");
  hero->state().modifyHealth({.amount = -50});
  hero->state().modifyMana({.amount = -30});
  BoardEventContext context;
  context.set("STACKCOUNT", 3);
  act("Heal", context);
  // The base of 4 times a stack of 3 heals 12, from 50 to 62.
  EXPECT_EQ(hero->state().health(), 62);
  setStat(*heroActor, Type::AttackPower, 7);
  // Leech names no amount of its own and takes the source's attack power, here 7.
  act("Leech");
  EXPECT_EQ(hero->state().health(), 69);
  source = nullptr;
  act("Leech");
  EXPECT_EQ(hero->state().health(), 69) << "from nobody comes nothing";

  act("Fill");
  EXPECT_EQ(hero->state().mana(), 25);
  const auto* drain = bed->content.find<BuffDefinition>("Drain");
  BuffMan::applyBuff(drain, "Drain", heroActor, heroActor, heroActor, 0, 1);
  act("Fill");
  // The buff turns the grant of 5 round, so 25 falls to 20 instead of rising to 30.
  EXPECT_EQ(hero->state().mana(), 20);
}

TEST_F(Resources, MakeTheHeroRichAsItsLuckSays) {
  open(R"("Five": { "GrantGoldAction": { "amount": 5 } },
          "Seven": { "GrantGoldAction": { "amountSource": "UseStat", "amountStat": { "baseValue": 7.9 } } })");
  setStat(*heroActor, Type::GoldMultiplier, 1.5f);
  act("Five");
  EXPECT_EQ(profile->loot(), 8);
  act("Seven");
  // The first grant is 5 * 1.5 = 7.5 and shows as 8. The second adds 10, so 7.9 counts as 7 before
  // the luck applies: 7 * 1.5 = 10.5, while 7.9 * 1.5 = 11.85 would overshoot 18.
  EXPECT_EQ(profile->loot(), 18);
}

TEST_F(Resources, PassWhatHappensToSomebodyElse) {
  open(R"("Shield": { "SetResourceModificationPassthroughActorAction": { "fromActorKey": "TARGET",
                        "toActorKey": "OTHER", "resourceType": "Health" } })");
  target = &makePeg("Monster");
  BoardEventContext context;
  context.set("OTHER", engine::Ref<BoardActor>(heroActor));
  act("Shield", context);
  target->modifyOwnHealth(E_HealthModificationReason::Impact, -5);
  EXPECT_EQ(hero->state().health(), 95);
  // Without an OTHER in the context the action ends the passing on, and the next hit stays with
  // the monster.
  act("Shield");
  target->modifyOwnHealth(E_HealthModificationReason::Impact, -5);
  EXPECT_EQ(target->health(), 5);
}

TEST_F(Resources, HitWithoutATouch) {
  open(R"("Strike": { "RequestHitAction": { "hitPerformerKey": "SOURCE" } },
          "Web": { "BuffDefinition": { "types": ["Webbed"] } })");
  GameEventDiary diary;
  target = &makePeg("Monster");
  act("Strike");
  EXPECT_THAT(diary.take(), ElementsAre("ActorPerformHit", "ActorPostPerformHit"));
  BuffMan::applyBuff(bed->content.find<BuffDefinition>("Web"), "", heroActor, heroActor, heroActor,
                     0, 1);
  // Throws away whatever the buff itself put in the diary, so that the last check sees the second
  // strike alone.
  diary.take();
  act("Strike");
  EXPECT_THAT(diary.take(), ElementsAre());
}
