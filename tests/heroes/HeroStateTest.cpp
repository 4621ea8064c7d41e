#include "board/LittleBoard.h"
#include "board/Reactions.h"
#include "board/events/BoardEventContext.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/stats/StatEvents.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using Type = Stat::E_Type;

namespace {

class HeroGrowth : public LittleBoard {
 protected:
  HeroGrowth() {
    open();
    engine::SceneObject::make("Rules").add<RuleMan>();
    game.XPRequiredPerLevel_ListVersion = {10, 20};
  }
  HeroState& state() { return hero->state(); }
  void gain(int xp) { state().modifyXp(xp, E_Source::ES_Peg, 0); }
  // Says that the maximum has changed, as whoever changes it does.
  void setMaxHealth(float maximum) {
    Stat& stat = *const_cast<Stat*>(state().getStat(Type::MaxHealth));
    const float before = stat.getValue(0);
    stat.setBaseValue(maximum);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorStatModified,
                                   ActorStatModifiedData{.target = heroActor,
                                                         .type = Type::MaxHealth,
                                                         .previousValue = before,
                                                         .newValue = maximum});
  }
  void hurt(float amount) {
    heroActor->modifyOwnHealth(E_HealthModificationReason::Debug, -amount);
  }
};

}  // namespace

TEST_F(HeroGrowth, TakesOneLevelAtATimeAndKeepsTheRest) {
  gain(45);
  EXPECT_EQ(state().level(), 1);
  EXPECT_EQ(state().xpTowardNextLevel(), 35);
  gain(0);
  EXPECT_EQ(state().level(), 2);
  EXPECT_EQ(state().xpTowardNextLevel(), 15);
  EXPECT_EQ(state().requiredXpForNextLevel(), 20) << "as much as the last that the list names";
  gain(4);
  EXPECT_EQ(state().level(), 2);
  gain(1);
  EXPECT_EQ(state().level(), 3);
}

TEST_F(HeroGrowth, BringsItsGiftsOverAndOver) {
  std::vector<std::string> gifts;
  const auto note = [&](const char* word) {
    return std::make_unique<Do>([&gifts, word](BoardEventContext& context) {
      gifts.push_back(word + std::to_string(*context.get<int>("LEVEL")));
    });
  };
  const auto first = note("first"), second = note("second");
  auto& definition = const_cast<HeroDefinition&>(state().definition());
  definition.actionsPerLevelUp = {{first.get()}, {second.get()}};
  for (int level = 1; level <= 3; ++level) state().setLevel(level);
  EXPECT_THAT(gifts, testing::ElementsAre("first1", "second2", "first3"));
}

TEST_F(HeroGrowth, HealthFollowsItsMaximum) {
  setMaxHealth(120);
  EXPECT_EQ(state().health(), 120);
  setMaxHealth(120);
  EXPECT_EQ(state().health(), 120) << "the same change reported twice";
  hurt(50);
  setMaxHealth(90);
  EXPECT_EQ(state().health(), 70) << "there is room for it";
  setMaxHealth(60);
  EXPECT_EQ(state().health(), 60);

  Stat& health = *const_cast<Stat*>(state().getStat(Type::MaxHealth));
  health = Stat(Type::MaxHealth, 100);
  state().setLevel(1);
  EXPECT_EQ(state().health(), 60) << "a level alone heals nobody";
  setMaxHealth(110);
  EXPECT_EQ(state().health(), 70);
}

TEST_F(HeroGrowth, ManaAndRules) {
  RuleDefinition doubles, drowns;
  doubles.doubleAllManaGain = true;
  drowns.shouldExcessManaHurtHero = true;
  RuleMan::singleton()->addActiveRule(&doubles);
  const auto drink = [&](float amount) {
    heroActor->modifyMana({.amount = amount, .target = heroActor});
  };
  drink(-50);
  drink(5);
  EXPECT_EQ(state().mana(), 10);

  RuleMan::singleton()->addActiveRule(&drowns);
  const auto endRound = [] { GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding); };
  endRound();
  EXPECT_EQ(state().health(), 90);
  EXPECT_EQ(state().mana(), 10);
  drink(-1);
  endRound();
  EXPECT_EQ(state().health(), 90);
  RuleMan::singleton()->resetActiveRules();
}
