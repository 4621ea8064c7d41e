#include "heroes/ActionBoard.h"
#include "heroes/actions/health/DamageAction.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Damages : public ActionBoard {
 protected:
  void open() {
    ActionBoard::open(R"(
      "Hit": { "DamageAction": { "damageDerivationMethod": "SourceActorStat", "healthModificationReason": "Impact" } },
      "Half": { "DamageAction": { "damageDerivationMethod": "UsePercentOfMaxHealth", "percentOfMaxHealthAmount": 0.5,
                                  "healthModificationReason": "Buff" } },
      "Venom": { "DamageAction": { "damageDerivationMethod": "ActionStat", "damageType": "Poison",
                                   "damage": { "baseValue": 5, "progressionType": "LinearAddition", "simpleMultiplyFactor": 2 },
                                   "scalesWithStackCount": true, "healthModificationReason": "Buff" } },
      "Finish": { "DamageAction": { "damageDerivationMethod": "ActionStat", "damage": { "baseValue": 1 },
                                    "hasExecuteThreshold": true, "executeThreshold": { "baseValue": 30 },
                                    "healthModificationReason": "Impact" } },
      "Burst": { "ConvertBuffStacksToDamageAction": { "buffDefinition": "Charge", "clearBuffStacksAfterDamage": true,
                                                      "healthModificationReason": "Ability" } },
      "Charge": { "BuffDefinition": {} })");
  }

  float lossBy(const std::string& action) {
    const float before = target->health();
    act(action);
    return before - target->health();
  }
  HeroState& state() { return hero->state(); }
};

}  // namespace

TEST_F(Damages, GoThroughDefenceThenResistanceThenDodge) {
  struct Case {
    const char* action;
    float attack;
    std::vector<std::pair<Type, float>> stats;
    float loss;
  };
  const Case cases[] = {
      {"Hit", 12, {}, 12},
      {"Hit", 12, {{Type::Defense, 200}}, 6},
      {"Hit", 12, {{Type::Defense, 0}}, 100},
      {"Hit", 5, {{Type::Defense, 200}}, 2},  // 2.5 and 3.5 go to the even number
      {"Hit", 7, {{Type::Defense, 200}}, 4},
      {"Hit", 12, {{Type::PoisonResistance, 50}}, 12},
      {"Hit", 5, {{Type::Dodge, 3}}, 2},
      {"Hit", 5, {{Type::Dodge, 10}}, 0},
      {"Hit", 5, {{Type::Invulnerability, 1}}, 0},
      {"Venom", 0, {{Type::PoisonResistance, 50}}, 10},
      {"Venom", 0, {{Type::PoisonResistance, 50}, {Type::Defense, 50}}, 20},
      {"Venom", 0, {{Type::ShockResistance, 50}}, 5},
      {"Half", 0, {}, 50},
  };
  open();
  BoardActor& imp = makePeg("Monster");
  source = &imp;
  for (const Case& given : cases) {
    enter("Wizard");
    target = heroActor;
    for (const auto& [type, value] : given.stats) setStat(*target, type, value);
    setStat(imp, Type::AttackPower, given.attack);
    EXPECT_EQ(lossBy(given.action), given.loss)
        << given.action << " " << given.attack << " " << testing::PrintToString(given.stats.size());
  }
}

TEST_F(Damages, GrowWithLevelAndStacks) {
  open();
  BoardEventContext context;
  context.set("LEVEL", 2);
  context.set("STACKCOUNT", 3);
  act("Venom", context);
  EXPECT_EQ(state().health(), 100 - (5 + 2 * 2) * 3);
}

TEST_F(Damages, AreToldWhenTheyMiss) {
  open();
  GameEventDiary diary;
  setStat(*heroActor, Type::LifeStealPercentage, 50);
  setStat(*heroActor, Type::AttackPower, 5);
  setStat(*heroActor, Type::Dodge, 5);
  act("Hit");
  EXPECT_THAT(diary.take(), ElementsAre("ActorDodged"));
  setStat(*heroActor, Type::Invulnerability, 1);
  act("Hit");
  EXPECT_THAT(diary.take(), ElementsAre("ImmuneActorBlockedDamage")) << "and no life is stolen";
}

TEST_F(Damages, FeedTheirSourceFirst) {
  open();
  state().modifyHealth({.amount = -50});
  target = &makePeg("Monster");
  setStat(*heroActor, Type::AttackPower, 7);
  setStat(*heroActor, Type::LifeStealPercentage, 50);
  EXPECT_EQ(lossBy("Hit"), 7);
  EXPECT_EQ(state().health(), 54) << "half of 7, to the even number";
  target = &makePeg("Peg");
  act("Hit");
  EXPECT_EQ(state().health(), 54) << "there is no life in a peg";
}

TEST_F(Damages, EndWhoeverIsNearlyOver) {
  open();
  setStat(*heroActor, Type::Dodge, 50);
  EXPECT_EQ(lossBy("Finish"), 0) << "dodged";
  EXPECT_FALSE(heroActor->getWasExecuted());
  state().modifyHealth({.amount = -70});
  const auto& finish = *bed->content.find<DamageAction>("Finish");
  EXPECT_TRUE(finish.calculatePotentialDamageAgainstTarget(nullptr, *target, 0, 1).isExecution);
  EXPECT_EQ(state().health(), 30);
  EXPECT_EQ(lossBy("Finish"), 30) << "this one can't be dodged";
  EXPECT_TRUE(heroActor->getWasExecuted());
}

TEST_F(Damages, AreMadeOfStacks) {
  open();
  const auto* charge = bed->content.find<BuffDefinition>("Charge");
  BuffMan::applyBuff(charge, "Charge", heroActor, heroActor, heroActor, 0, 6);
  target = &makePeg("Monster");
  setStat(*target, Type::Defense, 300);
  EXPECT_EQ(lossBy("Burst"), 2);
  EXPECT_EQ(BuffMan::getStacksOnTarget(heroActor, charge, ""), 4) << "as many go as have hurt";
}
