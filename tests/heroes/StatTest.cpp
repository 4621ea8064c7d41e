#include "app/flow/start/StateTitle.h"
#include "hero_generated.h"
#include "heroes/stats/StatModifier.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/SavedAsText.h"

using namespace N_game;

namespace {

// Stats as content gives them.
class StatHolder final : public engine::Asset {
 public:
  static void describe(engine::Describe<StatHolder>& type) {
    type.base<engine::Asset>()
        .field("stat", &StatHolder::stat)
        .field("modifiers", &StatHolder::modifiers);
  }
  Stat stat;
  std::vector<StatModifier> modifiers;
};
const engine::Registered<StatHolder> registered{"StatHolder"};

class Stats : public testing::Test {
 protected:
  Stats() {
    game.heroLevelStatMultiplier = 0.1f;
    game.heroSkillStatMultiplier = 0.25f;
    game.enemyLevelStatMultiplier = 0.5f;
    GameParams::init(&game, nullptr);
  }
  ~Stats() override { GameParams::init(nullptr, nullptr); }

  const StatHolder& read(const std::string& fields) {
    folder.add("definitions/stats.json", R"({ "A": { "StatHolder": { )" + fields + " } } }");
    bed.emplace(folder.path());
    return *bed->content.find<StatHolder>("A");
  }

  GameDefinition game;
  ContentFolder folder;
  std::optional<TestBed> bed;
};

}  // namespace

TEST_F(Stats, GrowWithTheLevel) {
  struct Case {
    const char* fields;
    int level;
    float value;
  };
  const Case cases[] = {
      {R"("baseValue": 2.7)", 5, 2.7f},
      {R"("baseValue": 3, "progressionType": "SimpleMultiply", "simpleMultiplyFactor": 2)", 3, 24},
      {R"("baseValue": 1, "progressionType": "LinearAddition", "simpleMultiplyFactor": 0.5)", 3,
       2.5f},
      {R"("baseValue": 10, "progressionType": "HeroScale")", 4, 14},
      {R"("baseValue": 10, "progressionType": "HeroSkillScale")", 4, 20},
      {R"("baseValue": 10, "progressionType": "MonsterScale")", 4, 30}};
  for (const Case& c : cases) {
    const Stat& stat = read(R"("stat": { )" + std::string(c.fields) + " }").stat;
    EXPECT_FLOAT_EQ(stat.getNonFlooredValue(c.level), c.value) << c.fields;
    EXPECT_EQ(stat.getValue(c.level), std::floor(c.value)) << c.fields;
  }
  EXPECT_EQ(Stat(Stat::E_Type::Defense, -0.5f).getValue(0), -1);
}

TEST_F(Stats, RulesStrengthenMonstersByTheSteepestGrowth) {
  const Stat& stat = read(R"("stat": { "baseValue": 10, "progressionType": "MonsterScale" })").stat;
  RuleMan& rules = engine::SceneObject::make("Rules").add<RuleMan>();
  RuleDefinition stronger, steeper, flatter;
  stronger.enemyStartingStatMultiplier = 1;
  steeper.enemyLevelMultiplierOverride = 2;
  flatter.enemyLevelMultiplierOverride = 0.1f;
  for (const RuleDefinition* rule : {&stronger, &steeper, &flatter}) rules.addActiveRule(rule);
  EXPECT_EQ(stat.getValue(3), 20 + 20 * 2 * 3);
}

TEST_F(Stats, AddBeforeTheyMultiplyAndLoseEachModifierOnItsOwn) {
  const auto& modifiers = read(R"("modifiers": [
    { "id": "rage", "type": "Multiplicative", "value": { "baseValue": 2 } },
    { "id": "ring", "type": "Additive",
      "value": { "baseValue": 5, "progressionType": "LinearAddition", "simpleMultiplyFactor": 1 } }
  ])")
                              .modifiers;
  Stat stat(Stat::E_Type::AttackPower, 10);
  stat.addModifier(modifiers[0], 0, true);
  stat.addModifier(modifiers[1], 0, false);
  EXPECT_EQ(stat.getValue(0), 30);
  EXPECT_EQ(stat.getBaseValuePlusFlaggedModifiers(0), 20);
  EXPECT_TRUE(stat.isStatBuffed(0));

  stat.addModifier(modifiers[1], 2, false);
  stat.removeModifier("ring", 1);
  EXPECT_EQ(stat.getValue(0), (10 + 5 + 7) * 2) << "frozen at the level of each";
  stat.removeModifier("ring", 0);
  EXPECT_EQ(stat.getValue(0), (10 + 7) * 2);
  stat.addModifier(modifiers[1], 0, false);
  stat.removeModifierAllByID("ring");
  EXPECT_EQ(stat.getValue(0), 20);
  EXPECT_FALSE(stat.isStatBuffed(0) || stat.isStatDebuffed(0));
}

// Hatpins in one hand and a weighted die in the pocket once left a hero who could fell nobody.
TEST_F(Stats, HeavyThingsLeaveALastPointOfAttackButSleepTakesItAll) {
  const auto& modifiers = read(R"("modifiers": [
    { "id": "heavy", "type": "Additive", "value": { "baseValue": -4 } },
    { "id": "asleep", "type": "Multiplicative", "value": { "baseValue": 0 } }
  ])")
                              .modifiers;
  Stat attack(Stat::E_Type::AttackPower, 3), unarmed(Stat::E_Type::AttackPower, 0);
  attack.addModifier(modifiers[0], 0, false);
  EXPECT_EQ(attack.getValue(0), 1);
  EXPECT_EQ(unarmed.getValue(0), 0);
  attack.addModifier(modifiers[1], 0, false);
  EXPECT_EQ(attack.getValue(0), 0);
}

TEST_F(Stats, ARuleThatSetsTheHerosHealthForbidsToChangeIt) {
  const auto& modifiers = read(R"("modifiers": [
    { "id": "armor", "type": "Additive", "value": { "type": "MaxHealth", "baseValue": 5 } },
    { "id": "armor", "type": "Additive", "value": { "type": "Defense", "baseValue": 5 } } ])")
                              .modifiers;
  RuleDefinition oneHeart;
  oneHeart.heroMaxHealthOverride = Stat(Stat::E_Type::MaxHealth, 1);
  engine::SceneObject::make("Rules").add<RuleMan>().addActiveRule(&oneHeart);
  Stat health(Stat::E_Type::MaxHealth, 100), defense(Stat::E_Type::Defense, 100);
  health.addModifier(modifiers[0], 0, false);
  defense.addModifier(modifiers[1], 0, false);
  EXPECT_EQ(health.getValue(0), 100);
  EXPECT_EQ(defense.getValue(0), 105);
}

TEST(RelicStats, CountOnlyInANormalRunWithTheRelicActive) {
  const int relic = static_cast<int>(E_Relic::QuickShot);
  const engine::Bytes saved =
      textAsSave(R"({ "BaseValue": 10, "Modifiers": [{ "Value": 5, "RequiresRelic": )" +
                     std::to_string(relic) + "}]}",
                 "N_saveData.StatSaveData");
  Stat stat;
  stat.deserialize(*flatbuffers::GetRoot<N_saveData::StatSaveData>(saved.data()));

  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  Profile& profile = *Profile::singleton();
  profile.setRelicActive(E_Relic::QuickShot, true);
  EXPECT_EQ(stat.getValue(0), 10) << "there is no run";
  profile.startNewRun(RunDetails::createNormalRunDetails(
      E_Hero::EH_Warrior, 1, GameParams::getRunParameters("Run_Normal"), false, false, 0));
  EXPECT_EQ(stat.getValue(0), 15);
  profile.setRelicActive(E_Relic::QuickShot, false);
  EXPECT_EQ(stat.getValue(0), 10);
  profile.setRelicActive(E_Relic::QuickShot, true);
  profile.startNewRun(RunDetails::createDailyPuzzleRunDetails());
  EXPECT_EQ(stat.getValue(0), 10) << "a puzzle is the same for all";
}
