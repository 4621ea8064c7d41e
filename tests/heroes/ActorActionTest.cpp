/*
 * Checks the actions that change what an actor carries: stats, remembered numbers, triggers,
 * immunities and buffs, and with them loops, timers and rules. Each test opens a board with its
 * own JSON, triggers actions by name and reads the result from the hero, the target or the manager
 * concerned. LEVEL and STACKCOUNT travel in the event's context and decide how much is added and
 * which of the earlier additions a removal may touch.
 */
#include "heroes/ActionBoard.h"
#include "heroes/actions/flow/ActionTimers.h"
#include "heroes/stats/StatEvents.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ActorActions : public ActionBoard {
 protected:
  // Declaring act here hides the versions of the base class, so the using line below brings them
  // back. Tests without a level or stacks call those, and then the context has neither key.
  void act(const std::string& action, int level, int stacks) {
    BoardEventContext context;
    context.set("LEVEL", level);
    context.set("STACKCOUNT", stacks);
    ActionBoard::act(action, context);
  }
  using ActionBoard::act;

  float value(Type type) { return hero->state().getStatValue(type); }
  // Gives -1 when there is no entry, which keeps a missing number apart from a 0.
  int count() {
    const ContextEntry* entry = heroActor->findContextEntry("COUNT");
    return entry ? entry->getIntValue() : -1;
  }
};

}  // namespace

TEST_F(ActorActions, ChangeStatsAndTakeThemBack) {
  open(R"("Train": { "AddStatModifierAction": { "shouldMultiplyByStacks": true, "modifiers": [
            { "id": "drill", "type": "Additive", "value": { "type": "AttackPower", "baseValue": 2 } },
            { "id": "drill", "type": "Additive", "value": { "type": "MaxMana", "baseValue": 1 }, "shouldSkipEventTriggering": true },
            { "id": "drill", "type": "Additive", "value": { "type": "Transient", "baseValue": 1 } }] } },
          "Forget": { "RemoveStatModifierAction": { "shouldMultiplyByStacks": true,
                        "modifications": [{ "type": "AttackPower", "id": "drill" }] } },
          "Lose": { "RemoveStatModifierAction": { "shouldRemoveAllWithMatchingID": true,
                      "modifications": [{ "type": "AttackPower", "id": "drill" }] } })");
  GameEventDiary diary;
  // Three stacks make 2 into 6 attack and 1 into 3 mana, on top of the hero's 50.
  act("Train", 1, 3);
  EXPECT_EQ(value(Type::AttackPower), 6);
  EXPECT_EQ(value(Type::MaxMana), 53);
  EXPECT_THAT(diary.take(), ElementsAre("ActorStatModified")) << "one is silent, one has no stat";
  // One stack adds 2, so 6 becomes 8. Had the first call multiplied the values inside the shared
  // definition, this one would add 6.
  act("Train", 1, 1);
  EXPECT_EQ(value(Type::AttackPower), 8) << "the action is as it was";

  // A removal takes only modifiers that were added at its own level, and these came at level 1.
  act("Forget", 2, 2);
  EXPECT_EQ(value(Type::AttackPower), 8) << "those are of another level";
  diary.take();
  // Zero stacks means take none, not take all, and nothing is announced.
  act("Forget", 1, 0);
  EXPECT_THAT(diary.take(), IsEmpty());
  // Stacks count modifiers here, not points: the two taken are the one worth 6 and the one worth
  // 2, with one event for each.
  act("Forget", 1, 2);
  EXPECT_EQ(value(Type::AttackPower), 0);
  EXPECT_THAT(diary.take(), ElementsAre("ActorStatModified", "ActorStatModified"));
  act("Train", 1, 1);
  act("Train", 4, 1);
  // Removing by id alone goes past the level and the stacks, so the modifiers of levels 1 and 4
  // both go though the event says 0.
  act("Lose", 0, 0);
  EXPECT_EQ(value(Type::AttackPower), 0);
}

TEST_F(ActorActions, LetActorsRememberNumbers) {
  open(
      R"("Begin": { "SetContextEntryAction": { "contextEntryId": "COUNT", "contextEntryValueType": "Int", "contextEntryIntValue": 4 } },
          "More": { "ModifyContextEntryAction": { "contextEntryId": "COUNT", "modifierType": "Add", "modifierValueType": "Int",
                                                  "modifierKey": "STACKCOUNT", "intModifier": 1 } },
          "Copy": { "SetContextEntryAction": { "contextEntryId": "COUNT", "contextEntryIntKeyValue": "LEVEL" } },
          "Friend": { "SetContextEntryAction": { "contextEntryId": "FRIEND", "contextEntryBoardActorKeyValue": "SOURCE" } },
          "Forget": { "RemoveContextEntryAction": { "contextEntryId": "COUNT" } })");
  act("More");
  EXPECT_EQ(count(), -1) << "what isn't there isn't made";
  act("Begin");
  act("More");
  EXPECT_EQ(count(), 5);
  // A key found in the event replaces the fixed number instead of adding to it: 5 becomes 15, not
  // 16. Without the key, as above, the fixed 1 counts.
  act("More", 0, 10);
  EXPECT_EQ(count(), 15);
  act("Copy", 7, 0);
  EXPECT_EQ(count(), 7);
  // A missing key leaves the old number in place rather than setting it to 0.
  act("Copy");
  EXPECT_EQ(count(), 7) << "the event has no level";
  act("Forget");
  EXPECT_EQ(count(), -1);

  act("Friend");
  EXPECT_EQ(heroActor->findContextEntry("FRIEND")->getBoardActorValue(), heroActor);
}

TEST_F(ActorActions, GiveAndTakeTriggersAndImmunities) {
  open(R"("Yes": { "ConditionTrue": {} },
          "Teach": { "AddTriggerBlockAction": { "equipTriggerBlock": { "id": "trick", "triggers": [
                       { "boardEvent": "PegScored", "condition": "Yes", "actions": [] }] } } },
          "Unteach": { "RemoveTriggerBlockAction": { "triggerBlockID": "trick" } },
          "Harden": { "AddImmunityAction": { "types": ["Poison", "Bleed"] } },
          "Soften": { "RemoveImmunityAction": { "types": ["Poison"] } })");
  act("Teach", 2, 0);
  // Trigger blocks are matched by id and level together, so the one taught at level 2 stays until
  // level 2 is named.
  act("Unteach", 1, 0);
  ASSERT_EQ(heroActor->triggerBlocks().size(), 1);
  EXPECT_EQ(heroActor->triggerBlocks()[0].level, 2);
  act("Unteach", 2, 0);
  EXPECT_THAT(heroActor->triggerBlocks(), IsEmpty());

  act("Harden");
  act("Soften");
  EXPECT_TRUE(heroActor->hasImmunity(BuffDefinition::E_Type::Bleed));
  EXPECT_FALSE(heroActor->hasImmunity(BuffDefinition::E_Type::Poison));
}

TEST_F(ActorActions, LayBuffsOnWhoeverStands) {
  open(R"("Sting": { "ApplyBuffAction": { "definition": "Poisoned", "stackCount": 3 } },
          "Bite": { "ApplyBuffAction": { "definition": "Poisoned", "stackSource": "UseSourceAttackValue" } },
          "Cure": { "RemoveBuffAction": { "definition": "Poisoned", "stacksToRemoveKey": "CURED" } },
          "Imp": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "canHaveBuffsApplied": true } },
          "Poisoned": { "BuffDefinition": { "types": ["Poison"] } })");
  // Looks at whichever target is set when it is called, so the test can move on to another actor
  // and go on using it.
  const auto stacks = [&] {
    return BuffMan::getStacksOnTarget(target, bed->content.find<BuffDefinition>("Poisoned"), "");
  };
  target = &makePeg("Imp");
  act("Sting");
  EXPECT_EQ(stacks(), 3);
  act("Bite");
  EXPECT_EQ(stacks(), 3) << "the hero doesn't bite";
  source = &makePeg("Monster");
  // The stacks of a bite are the attack of its source, so these 2 join the 3 that are there.
  setStat(*source, Type::AttackPower, 2);
  act("Bite");
  EXPECT_EQ(stacks(), 5);
  act("Cure");
  EXPECT_EQ(stacks(), 5) << "nobody said how many";
  // The number of stacks to cure comes from the event: 4 of the 5 go. Without the key, as just
  // before, none do.
  BoardEventContext context;
  context.set("CURED", 4);
  act("Cure", context);
  EXPECT_EQ(stacks(), 1);

  target = &makePeg("Imp");
  // From here on come targets that can't hold a buff: one without health, a peg whose definition
  // doesn't allow it, and an actor that is no peg at all. Each has to be passed over without harm.
  target->peg()->setHealth(0);
  act("Sting");
  EXPECT_EQ(stacks(), 0) << "it is over";
  target = &makePeg("Peg");
  act("Sting");
  EXPECT_EQ(stacks(), 0) << "pegs have none";
  target = &engine::SceneObject::make("Sign").add<BoardActor>();
  act("Sting");
  EXPECT_EQ(stacks(), 0);
}

TEST_F(ActorActions, RepeatUntilTheyAreDoneButNotForEver) {
  open(
      R"("Begin": { "SetContextEntryAction": { "contextEntryId": "COUNT", "contextEntryValueType": "Int" } },
          "More": { "ModifyContextEntryAction": { "contextEntryId": "COUNT", "modifierType": "Add", "modifierValueType": "Int", "intModifier": 1 } },
          "IsThree": { "ConditionIntEquals": { "leftKey": "COUNT", "right": 3 } },
          "Less": { "ConditionNot": { "condition": "IsThree" } }, "Yes": { "ConditionTrue": {} },
          "ToThree": { "WhileAction": { "condition": "Less", "actions": ["More"] } },
          "ForEver": { "WhileAction": { "condition": "Yes", "actions": ["More"] } })");
  act("Begin");
  BoardEventContext context;
  // The condition reads COUNT from the context, while the number lives on the hero, so it is
  // copied over before the loop starts.
  heroActor->applyContextEntries(context);
  act("ToThree", context);
  EXPECT_EQ(count(), 3);
  // The condition never turns false, so the loop has to end itself. It does so only after many
  // rounds, and leaves one message that names the action.
  act("ForEver");
  EXPECT_GT(count(), 1000);
  EXPECT_THAT(bed->messages, ElementsAre(testing::HasSubstr("ForEver")));
}

TEST_F(ActorActions, WaitForTheirTime) {
  open(
      R"("Begin": { "SetContextEntryAction": { "contextEntryId": "COUNT", "contextEntryIntKeyValue": "LEVEL" } },
          "Later": { "TimerTriggerAction": { "time": 1, "actionToTrigger": "Begin" } },
          "Loaded": { "TimerTriggerAction": { "time": 1, "actionToTrigger": "Begin", "mustBeInBallista": true } })");
  engine::SceneObject::make("Timers").add<ActionTimers>();
  act("Later", 1, 0);
  bed->frames(30);
  // Triggering the same action again restarts its timer. By the check below 70 frames have passed
  // since the first call, enough for it to have fired, but only 40 since this one.
  act("Later", 2, 0);
  bed->frames(40);
  EXPECT_EQ(count(), -1) << "the second begins anew";
  bed->frames(30);
  // The 2 shows that the timer kept the level of the second call, though the context made in act()
  // was gone long before it fired.
  EXPECT_EQ(count(), 2);

  act("Loaded", 3, 0);
  bed->frames(90);
  EXPECT_EQ(count(), 2) << "the hero flies";
  act("Later", 4, 0);
  // Drops the timer that is still running, so the 4 never arrives.
  ActionTimers::reset();
  bed->frames(90);
  EXPECT_EQ(count(), 2);
}

TEST_F(ActorActions, ChangeTheRules) {
  open(R"("Endless": { "RuleDefinition": { "endlessModeOn": true } },
          "Begin": { "AddRuleAction": { "rulesToAdd": ["Endless"] } },
          "End": { "RemoveRuleAction": { "rulesToRemove": ["Endless"] } })");
  // The actions work on this manager, so it has to exist before the first of them is triggered.
  engine::SceneObject::make("Rules").add<RuleMan>();
  act("Begin");
  EXPECT_TRUE(RuleMan::any(&RuleDefinition::endlessModeOn));
  act("End");
  EXPECT_FALSE(RuleMan::any(&RuleDefinition::endlessModeOn));
}
