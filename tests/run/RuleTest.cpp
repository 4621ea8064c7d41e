#include <deque>

#include "TestBed.h"
#include "engine/data/TellValue.h"
#include "run/map/NodeDefinition.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using Rule = RuleDefinition;

namespace {

class Rules : public testing::Test {
 protected:
  RuleDefinition& add() {
    rules.emplace_back();
    man.addActiveRule(&rules.back());
    return rules.back();
  }

  TestBed bed{"."};
  RuleMan& man = engine::SceneObject::make("Rules").add<RuleMan>();
  std::deque<RuleDefinition> rules;
};

}  // namespace

TEST_F(Rules, SayNothingUntilTheyAreSet) {
  for (int count = 0; count < 2; ++count) {
    EXPECT_FALSE(RuleMan::any(&Rule::endlessModeOn));
    EXPECT_EQ(RuleMan::sum(&Rule::globalPegLevelBonus), 0);
    EXPECT_EQ(RuleMan::product(&Rule::globalObjectivePointsMultiplier), 1);
    EXPECT_EQ(RuleMan::smallest(&Rule::enemyFloorsPerLevelOverride), 0);
    EXPECT_EQ(RuleMan::largest(&Rule::enemyLevelMultiplierOverride), 0);
    EXPECT_EQ(RuleMan::last(&Rule::manaPotPegDefToSwapFor), nullptr);
    EXPECT_EQ(RuleMan::last(&Rule::randomPotionMinMaxOverride), nullptr);
    EXPECT_EQ(RuleMan::last(&Rule::shouldOverrideGravity, &Rule::gravityOverrideValue), nullptr);
    add();
  }
}

TEST_F(Rules, AreJoinedToOneValue) {
  RuleDefinition &first = add(), &second = add();
  add();
  man.addActiveRule(&first);  // it counts once
  first.endlessModeOn = true;
  first.globalPegLevelBonus = 2, second.globalPegLevelBonus = 3;
  first.globalBuffStackMultiplier = 1.5f, second.globalBuffStackMultiplier = 2;
  first.turnLimitToWin = 7, second.turnLimitToWin = 5;
  first.shouldOverrideGravity = true, first.gravityOverrideValue = {0, 1, 0};
  first.heroMaxHealthOverride = Stat(Stat::E_Type::MaxHealth, 1);
  second.heroMaxHealthOverride = Stat(Stat::E_Type::MaxHealth, 20);

  EXPECT_TRUE(RuleMan::any(&Rule::endlessModeOn));
  EXPECT_EQ(RuleMan::sum(&Rule::globalPegLevelBonus), 5);
  EXPECT_EQ(RuleMan::product(&Rule::globalBuffStackMultiplier), 3);
  EXPECT_EQ(RuleMan::smallest(&Rule::turnLimitToWin), 5);
  EXPECT_EQ(RuleMan::largest(&Rule::turnLimitToWin), 7);
  EXPECT_EQ(*RuleMan::last(&Rule::shouldOverrideGravity, &Rule::gravityOverrideValue),
            first.gravityOverrideValue);
  EXPECT_EQ((*RuleMan::last(&Rule::heroMaxHealthOverride))->getValue(0), 20);
  man.removeRule(&second);
  EXPECT_EQ(RuleMan::smallest(&Rule::turnLimitToWin), 7);
}

TEST_F(Rules, ReplaceWhatANodeHas) {
  const NodeDefinition garden, cellar;
  add().nodeDefDataOverrides = {{.nodeDefToOverride = &garden, .newBoardSceneIDs = {"Pond"}},
                                {.nodeDefToOverride = &cellar, .newBoardSceneIDs = {"Vault"}}};
  add().nodeDefDataOverrides = {{.nodeDefToOverride = &garden}};
  const auto scenes = &NodeDefinitionOverrides::newBoardSceneIDs;
  EXPECT_EQ(*RuleMan::replacementFor(garden, scenes), std::vector<std::string>{"Pond"});
  add().nodeDefDataOverrides = {{.nodeDefToOverride = &garden, .newBoardSceneIDs = {"Rockery"}}};
  EXPECT_EQ(*RuleMan::replacementFor(garden, scenes), std::vector<std::string>{"Rockery"});
  EXPECT_EQ(RuleMan::replacementFor(NodeDefinition(), scenes), nullptr);
}

TEST_F(Rules, AddedDuringAVisitAreVisitedToo) {
  const RuleDefinition late;
  int visited = 0;
  add();
  RuleMan::forEachActiveRule([&](const RuleDefinition&) {
    ++visited;
    man.addActiveRule(&late);
  });
  EXPECT_EQ(visited, 2);
}

// A switch that nothing turns on is one that nobody has seen work.
TEST(RulesOfTheGame, UseEverySwitch) {
  const TestBed bed(CONTENT_FOLDER);
  const engine::Type& rule = engine::typeOf<Rule>();
  std::string told;
  for (const Rule* one : bed.content.all<Rule>()) told += engine::tellRecord(rule, one);
  std::vector<std::string_view> unused;
  for (const engine::Type* type : {&rule, &engine::typeOf<NodeDefinitionOverrides>()}) {
    for (const engine::Type::Field& field : type->fields) {
      const bool isUsed = told.find('"' + std::string(field.name) + "\":") != told.npos;
      if (!isUsed) unused.push_back(field.name);
    }
  }
  EXPECT_THAT(unused, testing::ElementsAre("bombPegToAdd"));  // which nothing reads
}
