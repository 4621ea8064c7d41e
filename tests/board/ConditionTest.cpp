#include <deque>

#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "board/MakePeg.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/Ability.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/cards/UIEnemyModel.h"

using namespace N_game;

namespace {

struct Case {
  const char* condition;
  bool expected;
};

// A wizard with half of its health meets a living monster, beside a dead one and two pegs.
class Conditions : public testing::Test {
 protected:
  void expect(const std::vector<Case>& cases) {
    std::string text = R"({ "Yes": { "ConditionTrue": {} },
      "No": { "ConditionNot": { "condition": "Yes" } },
      "Plain": { "PegDefinition": { "maxHealth": { "baseValue": 10 } } },
      "Other": { "PegDefinition": { "maxHealth": { "baseValue": 10 } } },
      "Imp": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isMonster": true,
                                  "isDefeatRequiredToExit": true } },
      "Blast": { "Ability": { "assetIndex": 1 } }, "Leap": { "Ability": { "assetIndex": 2 } },
      "Poisoned": { "BuffDefinition": { "types": ["Poison"] } },
      "Weak": { "BuffDefinition": { "types": ["Weak"] } })";
    for (std::size_t i = 0; i < cases.size(); ++i) {
      text += ", \"" + std::to_string(i) + "\": { " + cases[i].condition + " }";
    }
    bed.emplace(folder.add("definitions/all.json", text + " }").path());
    setUpBoard();
    for (std::size_t i = 0; i < cases.size(); ++i) {
      const auto* condition = bed->content.find<Condition>(std::to_string(i));
      EXPECT_EQ(condition->evaluate(context), cases[i].expected) << cases[i].condition;
    }
  }

 private:
  void setUpBoard() {
    engine::SceneObject& board = engine::SceneObject::make("Board");
    board.add<GameEventDispatcher>();
    board.add<ObjectMan>();
    board.add<BuffMan>();

    definition.type = E_Hero::EH_Wizard;
    definition.stats = {Stat(Stat::E_Type::MaxHealth, 200), Stat(Stat::E_Type::MaxMana, 50)};
    BoardActor& heroActor = engine::SceneObject::make("Hero").add<BoardActor>();
    hero.emplace(definition, 0);
    hero->modifyHealth({.amount = -100});
    hero->setAbility(1,
                     std::make_shared<AbilityInstance>(bed->content.find<Ability>("Blast"),
                                                       AbilityInstance::BonusProperties{}, 0, 1));
    heroActor.setHero(&*hero);
    ObjectMan::registerHeroActor(&heroActor);
    heroActor.setIntContextEntry("COUNT", 3);
    BoardActor& gone = engine::SceneObject::make("Gone").add<BoardActor>();
    heroActor.setBoardActorContextEntry("FRIEND", &gone);

    BoardActor& imp = *makePeg(1, "Imp").boardActor();
    makePeg(2, "Imp").setHealth(0);
    BoardActor& peg = *makePeg(3, "Plain").boardActor();
    peg.setShouldTriggerProjectiles(false);
    makePeg(4, "Plain");
    BuffMan::applyBuff(bed->content.find<BuffDefinition>("Weak"), "", nullptr, nullptr, &imp, 0, 1);

    context.set("SELF", engine::Ref<BoardActor>(&heroActor));
    context.set("OTHER", engine::Ref<BoardActor>(&imp));
    context.set("PEG", engine::Ref<BoardActor>(&peg));
    context.set("GONE", engine::Ref<BoardActor>(&gone));
    context.set("STACKCOUNT", 3);
    context.set("SPEED", 1.5f);
    context.set("EVADED", true);
    context.set("DIALOG_EVENT", std::string("open"));
    context.set("DAMAGETYPE", E_DamageType::Shock);
    context.set("BUFF", bed->content.find<BuffDefinition>("Weak"));
    context.set("CHILD_BUFF", static_cast<const engine::Asset*>(nullptr));
    gone.object().destroyNow();
  }

  PegState& makePeg(int index, const char* kind) {
    return ::makePeg(engine::SceneObject::make(kind), index,
                     *bed->content.find<PegDefinition>(kind));
  }

 protected:
  ContentFolder folder;
  std::optional<TestBed> bed;
  HeroDefinition definition;
  std::optional<HeroState> hero;
  BoardEventContext context;
};

}  // namespace

TEST_F(Conditions, MadeOfOthers) {
  expect({
      {R"("ConditionAnd": { "left": "Yes", "right": "Yes" })", true},
      {R"("ConditionAnd": { "left": "No", "right": "Yes" })", false},
      {R"("ConditionAnd": { "left": "Yes", "right": "No" })", false},
      {R"("ConditionAnd": { "left": "Yes", "right": "Yes", "additionalConditions": ["No", "Yes"] })",
       false},
      {R"("ConditionAnd": { "left": "Yes", "right": "Yes", "additionalConditions": ["Yes"] })",
       true},
      {R"("ConditionOr": { "left": "No", "right": "No" })", false},
      {R"("ConditionOr": { "left": "No", "right": "Yes" })", true},
      {R"("ConditionOr": { "left": "No", "right": "No", "additionalConditions": ["No", "Yes"] })",
       true},
  });
}

TEST_F(Conditions, OnAnActor) {
  expect({
      {R"("ConditionIsHero": { "actorKey": "SELF" })", true},
      {R"("ConditionIsHero": { "actorKey": "SELF", "optionalMustBeType": "EH_Wizard" })", true},
      {R"("ConditionIsHero": { "actorKey": "SELF", "optionalMustBeType": "EH_Rogue" })", false},
      {R"("ConditionIsHero": { "actorKey": "OTHER" })", false},
      {R"("ConditionIsHero": { "actorKey": "NOBODY" })", false},
      {R"("ConditionIsHero": { "actorKey": "STACKCOUNT" })", false},
      {R"("ConditionIsMonster": { "actorKey": "OTHER" })", true},
      {R"("ConditionIsMonster": { "actorKey": "PEG" })", false},
      {R"("ConditionIsPeg": { "actorKey": "PEG" })", true},
      {R"("ConditionIsPeg": { "actorKey": "SELF" })", false},
      {R"("ConditionIsPeg": { "actorKey": "PEG", "allowablePegTypes": ["Other", "Plain"] })", true},
      {R"("ConditionIsPeg": { "actorKey": "PEG", "allowablePegTypes": ["Other"] })", false},
      {R"("ConditionIsAlive": {})", true},
      {R"("ConditionIsAlive": { "actorKey": "GONE" })", false},
      {R"("ConditionActorShouldTriggerProjectiles": { "actorKey": "OTHER" })", true},
      {R"("ConditionActorShouldTriggerProjectiles": { "actorKey": "PEG" })", false},
      {R"("ConditionActorTagEquals": { "actorKey": "SELF", "tag": "Wisp" })", false},
      {R"("ConditionHasContextEntry": { "actorKey": "SELF", "contextEntryToFind": "COUNT" })",
       true},
      {R"("ConditionHasContextEntry": { "actorKey": "SELF", "contextEntryToFind": "FRIEND" })",
       true},
      {R"("ConditionHasContextEntry": { "actorKey": "SELF", "contextEntryToFind": "FRIEND",
                                        "requireValidValue": true })",
       false},
      {R"("ConditionHasContextEntry": { "actorKey": "OTHER", "contextEntryToFind": "COUNT" })",
       false},
      {R"("ConditionHasAbility": { "abilityTargetKey": "OTHER", "abilityDefinition": "Blast" })",
       true},
      {R"("ConditionHasAbility": { "abilityTargetKey": "OTHER", "abilityDefinition": "Leap" })",
       false},
      {R"("ConditionHasAbility": { "abilityDefinition": "Blast" })", false},  // no target
  });
}

TEST_F(Conditions, OnBuffs) {
  expect({
      {R"("ConditionHasBuff": { "buffTargetKey": "OTHER", "buffDefinition": "Weak" })", true},
      {R"("ConditionHasBuff": { "buffTargetKey": "OTHER", "buffDefinition": "Poisoned" })", false},
      {R"("ConditionHasBuff": { "buffTargetKey": "OTHER", "buffDefinition": "Poisoned",
                                "additionalBuffDefinitions": ["Poisoned", "Weak"] })",
       true},
      {R"("ConditionHasBuff": { "buffTargetKey": "SELF", "buffDefinition": "Weak" })", false},
      {R"("ConditionHasBuff": { "buffDefinition": "Weak" })", false},  // no target
      {R"("ConditionBuffEquals": { "leftKey": "BUFF", "right": "Weak" })", true},
      {R"("ConditionBuffEquals": { "leftKey": "BUFF", "right": "Poisoned" })", false},
      {R"("ConditionBuffEquals": { "leftKey": "CHILD_BUFF", "left": "Weak", "right": "Weak" })",
       false},
      {R"("ConditionBuffEqualsFromList": { "buffDefinitions": ["Poisoned", "Weak"] })", true},
      {R"("ConditionBuffEqualsFromList": { "buffKey": "CHILD_BUFF", "buffDefinitions": ["Weak"] })",
       false},
  });
}

TEST_F(Conditions, ThatCompareForEquality) {
  expect({
      {R"("ConditionIntEquals": { "leftKey": "STACKCOUNT", "right": 3 })", true},
      {R"("ConditionIntEquals": { "leftKey": "MISSING", "left": 2, "right": 3 })", false},
      {R"("ConditionIntEquals": { "left": 3, "rightKey": "STACKCOUNT" })", true},
      {R"("ConditionBoolEquals": { "leftKey": "EVADED", "right": true })", true},
      {R"("ConditionStringEquals": { "leftKey": "DIALOG_EVENT", "right": "Open" })", false},
      {R"("ConditionStringEquals": { "leftKey": "DIALOG_EVENT", "right": "open" })", true},
      {R"("ConditionDamageTypeEquals": { "leftKey": "DAMAGETYPE", "right": "Shock" })", true},
      {R"("ConditionDamageTypeEquals": { "leftKey": "DAMAGETYPE", "right": "Bleed" })", false},
      {R"("ConditionActorEquals": { "leftKey": "SELF", "rightKey": "SELF" })", true},
      {R"("ConditionActorEquals": { "leftKey": "SELF", "rightKey": "OTHER" })", false},
      {R"("ConditionActorEquals": { "leftKey": "GONE", "rightKey": "OTHER" })", false},
      {R"("ConditionActorEquals": { "leftKey": "GONE", "rightKey": "NOBODY" })", true},
  });
}

TEST_F(Conditions, ThatCompareAmounts) {
  struct Relation {
    const char* name;
    bool less, equal, greater;  // whether it holds for 1, 3 and 5 against 3
  };
  std::deque<std::string> texts;
  std::vector<Case> cases;
  for (const Relation& relation : {Relation{"LessThan", true, false, false},
                                   {"LessThanEqual", true, true, false},
                                   {"Equal", false, true, false},
                                   {"GreaterThan", false, false, true},
                                   {"GreaterThanEqual", false, true, true},
                                   {"INVALID", false, false, false}}) {
    for (const auto& [left, expected] :
         {std::pair("1", relation.less), {"3", relation.equal}, {"5", relation.greater}}) {
      for (const char* kind : {"Int", "Float"}) {
        texts.push_back(std::string("\"ConditionRelation") + kind + R"(": { "left": )" + left +
                        R"(, "relationType": ")" + relation.name + R"(", "right": 3 })");
        cases.push_back({texts.back().c_str(), expected});
      }
    }
  }
  for (const Case& one : std::initializer_list<Case>{
           {R"("ConditionRelationFloat": { "left": 1, "relationType": "Equal", "right": 1.00005 })",
            true},
           {R"("ConditionRelationFloat": { "left": 1, "relationType": "Equal", "right": 1.001 })",
            false},
           {R"("ConditionRelationFloat": { "left": 1, "relationType": "Equal", "right": 1.4,
                                           "epsilon": 0.5 })",
            true},
           // A whole number is no fraction: the authored value counts.
           {R"("ConditionRelationFloat": { "leftKey": "STACKCOUNT", "left": 9,
                                           "relationType": "Equal", "right": 9 })",
            true},
       }) {
    cases.push_back(one);
  }
  expect(cases);
}

TEST_F(Conditions, OnHealthAndMana) {
  const std::vector<Case> cases = {
      {R"("ConditionResourceRelation": { "actorKey": "SELF", "resourceType": "CurrentHealth",
                                         "relationType": "Equal", "resourceValue": 100 })",
       true},
      {R"("ConditionResourceRelation": { "actorKey": "SELF", "resourceType": "CurrentPercentHealth",
                                         "relationType": "LessThan", "resourceValue": 50 })",
       false},
      {R"("ConditionResourceRelation": { "actorKey": "SELF", "resourceType": "CurrentMana",
                                         "relationType": "GreaterThan", "resourceKey": "SPEED" })",
       true},
      {R"("ConditionResourceRelation": { "actorKey": "SELF", "resourceType": "CurrentPercentMana",
                                         "relationType": "Equal", "resourceValue": 100 })",
       true},
      {R"("ConditionResourceRelation": { "actorKey": "GONE", "resourceType": "CurrentHealth",
                                         "relationType": "LessThan", "resourceValue": 500 })",
       false},
  };
  expect(cases);
  // Within a change it is the value after it that counts.
  context.set("FINALVALUEPERCENT", 49.5f);
  EXPECT_TRUE(bed->content.find<Condition>("1")->evaluate(context));
}

TEST_F(Conditions, OnTheBoard) {
  const std::vector<Case> cases = {
      {R"("ConditionMonstersRemaining": { "count": 1 })", true},
      {R"("ConditionMonstersRemaining": { "count": 0 })", false},
      {R"("ConditionPegsRemaining": { "count": 2, "pegsToCheck": ["Plain"] })", true},
      {R"("ConditionPegsRemaining": { "count": 5, "pegsToCheck": ["Plain", "Plain", "Imp"] })",
       true},
      {R"("ConditionBoardIncludedPeg": { "pegToCheck": "Imp" })", false},
      {R"("ConditionBoardIncludedPeg": { "checkForEmptySpot": true })", true},
  };
  expect(cases);
  engine::SceneObject& panel = engine::SceneObject::make("Panel");
  for (const char* kind : {"Plain", "Other", "Imp"}) {
    UIEnemyModel& model = panel.add<UIEnemyModel>();
    model.setEnemyPegDefinitionId(kind);
    ObjectMan::registerUIEnemyModel(model);
  }
  EXPECT_TRUE(bed->content.find<Condition>("4")->evaluate(context));
  EXPECT_FALSE(bed->content.find<Condition>("5")->evaluate(context));
}
